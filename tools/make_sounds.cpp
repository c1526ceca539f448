// Generates the sounds of the menus and the match, assets/sounds/*.wav. They are all in D major, like the music.
//
//     ninja -C build make-sounds && build/make-sounds assets/sounds

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iostream>
#include <numbers>
#include <random>
#include <string>
#include <vector>

#include "engine/audio/adpcm.h"

namespace {

using namespace quintara;

using Samples = std::vector<double>;
constexpr double pi = std::numbers::pi;

double Frequency(double note) { return 440 * std::exp2((note - 69) / 12); }  // note 60 is the middle C

// An overtone of an instrument, which fades at its own speed.
struct Overtone {
    double ratio, gain, fadeTime;
};
using Instrument = std::vector<Overtone>;
const Instrument wood = {{1, 1, 0.07}, {3.9, 0.35, 0.025}, {9.2, 0.12, 0.01}};
const Instrument thumbPiano = {{1, 1, 0.55}, {2, 0.12, 0.35}, {5.4, 0.1, 0.07}, {8.9, 0.04, 0.03}};
const Instrument drum = {{1, 1, 0.16}, {1.6, 0.5, 0.07}, {2.3, 0.2, 0.03}};
const Instrument glass = {{1, 1, 0.5}, {2.76, 0.3, 0.25}, {5.4, 0.12, 0.12}};

// A sound that is being generated. If it loops, whatever continues after its end is added to its beginning.
class Sound {
public:
    Sound(double seconds, int rate = 44100, bool loops = false)
        : rate(rate),
          loops(loops),
          count(static_cast<std::size_t>(std::ceil(seconds * rate / blockSamples)) * blockSamples),
          left(count),
          right(count) {}

    double Seconds() const { return static_cast<double>(count) / rate; }

    // Sets the stereo position of the following notes, from -1 (left) to 1 (right).
    void StandAt(double newPlace) { place = newPlace; }

    template<class F> void Add(double start, double seconds, F value) {
        const auto first = static_cast<std::size_t>(start * rate);
        const auto length = static_cast<std::size_t>(seconds * rate);
        for (std::size_t i = 0; i < length; ++i) {
            if (!loops && first + i >= count) return;
            const double heard = value(static_cast<double>(i) / rate);
            left[(first + i) % count] += heard * std::min(1 - place, 1.0);
            right[(first + i) % count] += heard * std::min(1 + place, 1.0);
        }
    }

    void Strike(const Instrument& instrument, double start, double note, double gain) {
        constexpr double attack = 0.002;
        for (const auto& [ratio, overtoneGain, fadeTime] : instrument) {
            const double speed = 2 * pi * Frequency(note) * ratio;
            if (speed > pi * rate * 0.9) continue;
            Add(start, fadeTime * 8, [=, g = gain * overtoneGain, f = fadeTime](double t) {
                return g * std::min(t / attack, 1.0) * std::exp(-t / f) * std::sin(speed * t);
            });
        }
    }

    // Adds a soft sustained note of two slightly detuned voices.
    void Hold(double start, double seconds, double note, double gain) {
        constexpr double swell = 1.6, fade = 2.4;
        for (const double detune : {-0.04, 0.05}) {
            const double speed = 2 * pi * Frequency(note + detune);
            Add(start, seconds + fade, [=](double t) {
                const double rise = std::min(t / swell, 1.0), fall = std::min((seconds + fade - t) / fade, 1.0);
                const double shape = std::pow(std::sin(pi / 2 * rise) * std::sin(pi / 2 * fall), 2);
                return gain * shape *
                       (std::sin(speed * t) + 0.3 * std::sin(2 * speed * t) + 0.08 * std::sin(3 * speed * t));
            });
        }
    }

    // Adds the noise of moving air that glides from one pitch to another.
    void Blow(double start, double seconds, double fromNote, double toNote, double gain) {
        std::mt19937 random(1);
        double low = 0, band = 0;
        Add(start, seconds, [&](double t) {
            const double way = t / seconds;
            const double cutoff = 2 * std::sin(pi * Frequency(fromNote + way * (toNote - fromNote)) / rate);
            const double noise = random() / 2147483648.0 - 1;
            low += cutoff * band;
            band += cutoff * (noise - low - 0.5 * band);
            return gain * std::pow(std::sin(pi * way), 2) * band;
        });
    }

    // Adds reverb: echoes with feedback, which are then blurred. With a `width`, they differ between left and right.
    void AddRoom(double gain, double width = 0) {
        for (Samples* const side : {&left, &right}) {
            const double size = side == &left ? 1 : 1 + width;
            Samples room(count);
            for (const double delay : {0.0297, 0.0371, 0.0411, 0.0437}) AddEchoes(*side, room, delay * size);
            for (const double delay : {0.005, 0.0017}) Blur(room, delay * size);
            for (std::size_t i = 0; i < count; ++i) (*side)[i] += gain * room[i];
        }
    }

    // Writes the file, with `volume` as that of the loudest sample. A sound that doesn't loop fades out in its last
    // third. If both channels are equal, only one is stored.
    void Save(const std::string& path, double volume) {
        const std::size_t fade = loops ? 0 : count / 3;
        for (std::size_t i = 0; i < fade; ++i) {
            const double heard = std::pow(std::sin(pi / 2 * static_cast<double>(i) / fade), 2);
            for (Samples* const side : {&left, &right}) (*side)[count - 1 - i] *= heard;
        }
        double peak = 0;
        for (std::size_t i = 0; i < count; ++i) peak = std::max({peak, std::abs(left[i]), std::abs(right[i])});
        std::vector<std::vector<int>> channels;
        for (const Samples* const side : {&left, &right}) {
            if (side == &right && left == right) continue;
            std::vector<int>& values = channels.emplace_back();
            for (const double each : *side)
                values.push_back(static_cast<int>(std::lround(each / peak * volume * 32767)));
        }
        WriteAdpcm(path, channels);
        std::cout << path << ": " << Seconds() << " s\n";
    }

private:
    static constexpr std::size_t blockBytes = 512, blockSamples = (blockBytes - 4) * 2 + 1;  // samples of each channel

    // A looping effect is calculated twice, so that its beginning contains the echo of its end.
    int Rounds() const { return loops ? 2 : 1; }

    void AddEchoes(const Samples& source, Samples& room, double delay) const {
        Samples line(static_cast<std::size_t>(delay * rate));
        double dull = 0;
        for (int round = 1; round <= Rounds(); ++round) {
            for (std::size_t i = 0, at = 0; i < count; ++i) {
                at = (i + static_cast<std::size_t>(round - 1) * count) % line.size();
                dull += 0.6 * (line[at] - dull);
                if (round == Rounds()) room[i] += line[at] / 4;
                line[at] = source[i] + 0.8 * dull;
            }
        }
    }

    void Blur(Samples& room, double delay) const {
        Samples line(static_cast<std::size_t>(delay * rate));
        const Samples source = room;
        for (std::size_t i = 0; i < source.size() * static_cast<std::size_t>(Rounds()); ++i) {
            double& echo = line[i % line.size()];
            const double in = source[i % source.size()] + 0.5 * echo;
            room[i % source.size()] = echo - 0.5 * in;
            echo = in;
        }
    }

    void WriteAdpcm(const std::string& path, const std::vector<std::vector<int>>& channels) const;

    int rate;
    bool loops;
    double place = 0;
    std::size_t count;
    Samples left, right;
};

// Returns the code whose step comes closest to the value.
int Encode(engine::AdpcmState& state, int value) {
    int rest = std::abs(value - state.sample), code = value < state.sample ? 8 : 0;
    for (int bit = 4, part = state.Unit(); bit > 0; bit >>= 1, part >>= 1) {
        if (rest < part) continue;
        rest -= part;
        code |= bit;
    }
    state.Step(code);
    return code;
}

void Sound::WriteAdpcm(const std::string& path, const std::vector<std::vector<int>>& channels) const {
    std::string file;
    const auto write = [&](std::size_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) file += static_cast<char>(value >> 8 * i);
    };
    const std::size_t blockSize = blockBytes * channels.size(), size = count / blockSamples * blockSize;
    file += "RIFF";
    write(size + 52, 4);
    file += "WAVEfmt ";
    write(20, 4);
    write(0x11, 2);
    write(channels.size(), 2);
    write(static_cast<std::size_t>(rate), 4);
    write(static_cast<std::size_t>(rate) * blockSize / blockSamples, 4);
    write(blockSize, 2);
    write(4, 2);
    write(2, 2);
    write(blockSamples, 2);
    file += "fact";
    write(4, 4);
    write(count, 4);
    file += "data";
    write(size, 4);
    std::vector<engine::AdpcmState> states(channels.size());
    for (std::size_t block = 0; block < count; block += blockSamples) {
        for (std::size_t c = 0; c < channels.size(); ++c) {
            states[c].sample = channels[c][block];
            write(static_cast<std::size_t>(states[c].sample), 2);
            write(static_cast<std::size_t>(states[c].unitIndex), 2);
        }
        for (std::size_t i = 1; i < blockSamples; i += 8) {  // the channels alternate in groups of eight samples
            for (std::size_t c = 0; c < channels.size(); ++c) {
                for (std::size_t at = block + i; at < block + i + 8; at += 2) {
                    const int first = Encode(states[c], channels[c][at]);
                    write(static_cast<std::size_t>(first | Encode(states[c], channels[c][at + 1]) << 4), 1);
                }
            }
        }
    }
    std::ofstream(path, std::ios::binary) << file;
}

// Four beats with a bass note, a chord, and a melody in one of the rhythms.
struct Bar {
    double bass;
    std::vector<double> chord;
    const std::vector<double>& rhythm;
    std::vector<double> melody;
};
const std::vector<double> lilt = {0, 1.5, 2}, upbeat = {1, 2, 3}, walk = {0, 1, 2}, run = {0, 1, 2, 3}, pair = {0, 2},
                          held = {0};

// All melodies are based on one motif, 78 76 74 in the rhythm `lilt`. This plays them quietly: with sustained chords, a
// bass, and a thumb piano whose notes are softly repeated on the other side.
void PlayQuietly(Sound& music, double start, double beat, double gain, const std::vector<Bar>& bars) {
    double side = 0.5;
    for (const Bar& bar : bars) {
        for (const double note : bar.chord) music.Hold(start, 4 * beat, note, 0.04 * gain);
        music.Hold(start, 3 * beat, bar.bass, 0.09 * gain);
        for (std::size_t i = 0; i < bar.melody.size(); ++i) {
            const double at = start + bar.rhythm[i] * beat;
            music.Strike(thumbPiano, at, bar.melody[i], 0.22 * gain);
            music.Strike(thumbPiano, at, bar.melody[i] - 12, 0.1 * gain);
            music.StandAt(side = -side);
            music.Strike(thumbPiano, at + 0.75 * beat, bar.melody[i], 0.04 * gain);
            music.StandAt(0);
        }
        start += 4 * beat;
    }
}

// The first theme, a second one with higher notes, and the first theme again with a calm ending.
Sound MakeMenuMusic() {
    Sound music(81, 22050, true);
    const std::vector<Bar> bars = {{38, {57, 61, 64, 66}, lilt, {78, 76, 74}},
                                   {35, {57, 62, 64, 66}, upbeat, {69, 71, 74}},
                                   {43, {59, 62, 66, 69}, lilt, {78, 81, 83}},
                                   {45, {57, 62, 64, 71}, pair, {81, 76}},
                                   {38, {57, 61, 64, 66}, lilt, {78, 76, 74}},
                                   {40, {55, 59, 62, 66}, upbeat, {71, 74, 76}},
                                   {45, {57, 62, 64, 67}, lilt, {79, 78, 76}},
                                   {38, {57, 62, 64, 66}, held, {74}},

                                   {35, {57, 62, 64, 66}, walk, {83, 81, 78}},
                                   {42, {57, 61, 64, 69}, walk, {81, 78, 76}},
                                   {43, {59, 62, 66, 69}, walk, {78, 74, 71}},
                                   {42, {57, 62, 64, 69}, upbeat, {69, 74, 78}},
                                   {40, {55, 59, 62, 66}, walk, {79, 78, 76}},
                                   {35, {57, 62, 64, 66}, lilt, {78, 76, 74}},
                                   {43, {59, 62, 66, 69}, run, {71, 74, 78, 81}},
                                   {45, {57, 61, 64, 71}, pair, {81, 76}},

                                   {38, {57, 61, 64, 66}, lilt, {78, 76, 74}},
                                   {35, {57, 62, 64, 66}, upbeat, {69, 71, 74}},
                                   {43, {59, 62, 66, 69}, lilt, {78, 81, 83}},
                                   {45, {57, 62, 64, 71}, pair, {81, 76}},
                                   {43, {59, 62, 66, 69}, held, {78}},
                                   {45, {57, 61, 64, 69}, held, {76}},
                                   {47, {57, 62, 64, 66}, held, {74}},
                                   {45, {57, 62, 64, 67}, held, {}}};
    const double beat = music.Seconds() / 4 / static_cast<double>(bars.size());
    PlayQuietly(music, 0, beat, 1, bars);
    for (std::size_t bar = 8; bar < bars.size(); ++bar) {  // adds a harp
        for (std::size_t i = 1; i < 8; ++i) {
            music.StandAt(i % 2 ? -0.6 : 0.6);
            music.Strike(thumbPiano, (4 * static_cast<double>(bar) + static_cast<double>(i) / 2) * beat,
                         bars[bar].chord[i * 3 % 4], 0.045);
        }
    }
    music.AddRoom(0.5, 0.08);
    return music;
}

// There is one piece for each level of the player. All have the same length, harmonies and melody, so that the game can
// switch between them at any time. Each has one voice more than the previous one.
Sound MakeMatchMusic(int level) {
    Sound music(32, 22050, true);
    const std::vector<Bar> bars = {{47, {59, 62, 66}, lilt, {78, 76, 74}},    {47, {59, 62, 66}, lilt, {71, 73, 74}},
                                   {43, {59, 62, 67}, lilt, {79, 78, 74}},    {45, {57, 61, 64}, pair, {76, 73}},
                                   {47, {59, 62, 66}, lilt, {78, 76, 74}},    {50, {57, 62, 66}, lilt, {78, 81, 83}},
                                   {43, {59, 62, 67}, run, {79, 78, 76, 74}}, {45, {57, 61, 69}, pair, {76, 81}},

                                   {40, {59, 64, 67}, lilt, {83, 79, 76}},    {47, {59, 62, 66}, lilt, {78, 74, 71}},
                                   {43, {59, 62, 67}, lilt, {79, 81, 83}},    {45, {57, 61, 64}, pair, {81, 76}},
                                   {40, {59, 64, 67}, lilt, {79, 78, 76}},    {43, {59, 62, 67}, lilt, {78, 76, 74}},
                                   {45, {57, 61, 64}, run, {73, 74, 76, 81}}, {42, {57, 61, 66}, pair, {78, 73}}};
    const double beat = music.Seconds() / 4 / static_cast<double>(bars.size());
    double start = 0;
    for (const Bar& bar : bars) {
        for (const double at : {0.0, 0.75, 1.5, 2.5, 3.0, 3.5}) {
            for (const double octave : {0.0, 12.0, 24.0})  // phones only reproduce the higher octaves
                music.Strike(thumbPiano, start + at * beat, bar.bass + octave, 0.15 - octave / 400);
        }
        for (const double at : {0.0, 1.5, 2.0}) music.Strike(drum, start + at * beat, 38, 0.32);
        for (const double at : {1.0, 3.0}) music.Strike(wood, start + at * beat, 62, 0.3);
        for (std::size_t i = 0; i < bar.melody.size(); ++i)
            music.Strike(thumbPiano, start + bar.rhythm[i] * beat, bar.melody[i], 0.3);
        for (int i = 0; level > 1 && i < 8; ++i) {
            music.StandAt(i % 2 ? -0.5 : 0.5);
            music.Strike(thumbPiano, start + i * beat / 2, bar.chord[static_cast<std::size_t>(i % 3)] + 12, 0.13);
        }
        for (int i = 0; level > 2 && i < 16; ++i) {
            music.StandAt(0.4);
            music.Strike(wood, start + i * beat / 4, 86, i % 4 == 2 ? 0.12 : 0.05);
        }
        music.StandAt(0);
        for (const double note : bar.chord) {
            if (level > 2) music.Hold(start, 3 * beat, note, 0.035);
        }
        for (int i = 0; level > 3 && i < 4; ++i) {
            music.StandAt(i % 2 ? 0.7 : -0.7);
            music.Strike(glass, start + (i + 0.5 * (i % 2)) * beat, bar.chord[static_cast<std::size_t>(2 - i % 3)] + 24,
                         0.1);
        }
        music.StandAt(0);
        start += 4 * beat;
    }
    music.AddRoom(0.3, 0.08);
    return music;
}

// The game fades in the music at the end of a match, so both pieces play their opening run twice. The rest is quieter,
// because the result pages have their own sounds.
Sound MakeVictory() {
    Sound victory(30, 22050);
    const double cheer[] = {62, 66, 69, 74, 69, 74, 78, 81, 86};
    for (int i = 0; i < 18; ++i) victory.Strike(i % 9 < 5 ? thumbPiano : glass, 0.16 * i, cheer[i % 9], 0.6);
    for (const double note : {38.0, 50.0, 62.0, 66.0, 69.0, 74.0}) victory.Strike(thumbPiano, 2.88, note, 0.6);
    for (const double note : {62.0, 66.0, 69.0}) victory.Hold(2.6, 1.2, note, 0.12);
    PlayQuietly(victory, 4.6, 0.75, 1.6,
                {{43, {59, 62, 66, 69}, lilt, {83, 81, 78}},
                 {45, {57, 61, 64, 69}, lilt, {81, 78, 76}},
                 {42, {57, 62, 64, 69}, lilt, {78, 76, 74}},
                 {43, {59, 62, 66, 69}, upbeat, {71, 74, 78}},
                 {45, {57, 62, 64, 67}, lilt, {79, 78, 76}},
                 {38, {57, 62, 64, 66}, held, {74}}});
    victory.AddRoom(0.5, 0.08);
    return victory;
}

Sound MakeDefeat() {
    Sound defeat(30, 22050);
    const double sigh[] = {74, 71, 67, 62};
    for (int i = 0; i < 8; ++i) defeat.Strike(thumbPiano, 0.35 * i, sigh[i % 4], 0.6);
    for (const double note : {43.0, 55.0, 58.0, 62.0}) defeat.Hold(2.3, 0.8, note, 0.14);
    PlayQuietly(defeat, 4.8, 0.78, 0.9,
                {{35, {57, 62, 64, 66}, lilt, {78, 76, 74}},
                 {43, {59, 62, 66, 69}, lilt, {74, 71, 69}},
                 {40, {55, 59, 62, 66}, upbeat, {67, 71, 74}},
                 {45, {57, 62, 64, 71}, pair, {76, 73}},
                 {43, {59, 62, 66, 69}, lilt, {78, 76, 74}},
                 {38, {57, 62, 64, 66}, held, {74}}});
    defeat.AddRoom(0.6, 0.08);
    return defeat;
}

void MakeMatchSounds(const std::string& folder) {
    for (int level = 1; level <= 4; ++level) {
        MakeMatchMusic(level).Save(folder + "music_" + std::to_string(level) + ".wav", 0.5);
    }

    const double scale[] = {74, 78, 81};  // the game plays one of them at random
    for (int i = 0; i < 3; ++i) {
        Sound linked(0.4);
        linked.Strike(glass, 0, scale[i], 0.8);
        linked.Strike(wood, 0, 86, 0.3);
        linked.Save(folder + "card_linked_" + std::to_string(i + 1) + ".wav", 0.25);
    }

    Sound unlinked(0.25);
    unlinked.Strike(wood, 0, 69, 1);
    unlinked.Save(folder + "card_unlinked.wav", 0.35);

    Sound falls(0.35);
    falls.Blow(0, 0.3, 90, 74, 0.5);
    falls.Save(folder + "card_falls.wav", 0.12);

    Sound lands(0.2);
    lands.Strike(wood, 0, 69, 1);
    lands.Strike(drum, 0, 50, 0.6);
    lands.Save(folder + "card_lands.wav", 0.25);

    Sound cast(0.9);
    const double spark[] = {74, 78, 81, 86};
    cast.Blow(0, 0.5, 66, 98, 0.6);
    for (int i = 0; i < 4; ++i) cast.Strike(glass, 0.06 * i, spark[i], 0.4);
    cast.AddRoom(0.3);
    cast.Save(folder + "chain_cast.wav", 0.33);

    Sound appear(0.6);
    for (const double note : {81.0, 86.0, 93.0}) appear.Strike(glass, (note - 81) / 100, note, 0.5);
    appear.Save(folder + "cards_appear.wav", 0.2);

    Sound shatter(0.7);
    shatter.Blow(0, 0.25, 98, 80, 0.8);
    for (int i = 0; i < 6; ++i) shatter.Strike(glass, 0.035 * i, 96 - 5 * (i % 4), 0.5 - 0.06 * i);
    shatter.Save(folder + "cards_shatter.wav", 0.3);

    Sound breaks(1.2);
    breaks.Strike(drum, 0, 38, 1);
    for (int i = 0; i < 7; ++i) breaks.Strike(glass, 0.04 * i, 85 - 6 * i, 0.5);
    breaks.AddRoom(0.4);
    breaks.Save(folder + "spell_breaks.wav", 0.38);

    Sound countdown(0.6);
    for (const double note : {74.0, 86.0}) countdown.Strike(wood, 0, note, 0.8);
    countdown.Strike(thumbPiano, 0, 62, 0.5);
    countdown.Save(folder + "countdown.wav", 0.3);

    Sound combo(0.9);
    for (const double note : {74.0, 81.0, 86.0, 90.0}) combo.Strike(glass, (note - 74) / 200, note, 0.5);
    combo.AddRoom(0.4);
    combo.Save(folder + "combo.wav", 0.22);

    MakeVictory().Save(folder + "victory.wav", 0.5);
    MakeDefeat().Save(folder + "defeat.wav", 0.4);
}

// The sounds of matchmaking: a heartbeat during the search, a fanfare at its end, and the clash of the two players.
void MakeMatchmakingSounds(const std::string& folder) {
    Sound start(1.2);
    start.Blow(0, 0.6, 62, 96, 0.6);
    const double rise[] = {59, 66, 71};
    for (int i = 0; i < 3; ++i) start.Strike(thumbPiano, 0.1 * i, rise[i], 0.6);
    start.AddRoom(0.4);
    start.Save(folder + "search_start.wav", 0.32);

    Sound pulse(1.4, 22050);
    pulse.Strike(drum, 0, 47, 1);
    pulse.Strike(drum, 0.2, 42, 0.7);
    pulse.Strike(glass, 0.02, 83, 0.14);
    pulse.AddRoom(0.5);
    pulse.Save(folder + "search_pulse.wav", 0.4);

    Sound found(1.9);
    found.Blow(0, 0.42, 66, 104, 0.7);
    found.Strike(drum, 0.34, 38, 1);
    for (const double note : {50.0, 62.0, 69.0, 74.0}) found.Strike(thumbPiano, 0.34, note, 0.5);
    const double fanfare[] = {78, 81, 86};
    for (int i = 0; i < 3; ++i) found.Strike(glass, 0.34 + 0.09 * i, fanfare[i], 0.5);
    found.AddRoom(0.4);
    found.Save(folder + "found.wav", 0.5);

    Sound slide(0.55);
    slide.Blow(0, 0.36, 94, 66, 0.9);
    slide.Strike(drum, 0.3, 45, 0.5);
    slide.Save(folder + "slide.wav", 0.45);

    Sound versus(2.4, 22050);
    for (int i = 0; i < 6; ++i) versus.Strike(drum, 0.055 * i, 50, 0.15 + 0.06 * i);
    for (const double note : {35.0, 42.0}) versus.Strike(drum, 0.36, note, 1.2);
    for (const double note : {47.0, 54.0, 59.0}) versus.Strike(thumbPiano, 0.36, note, 0.6);
    for (const double note : {71.0, 78.0}) versus.Strike(glass, 0.36, note, 0.35);
    versus.Blow(0.3, 0.5, 98, 74, 0.6);
    versus.AddRoom(0.5);
    versus.Save(folder + "versus.wav", 0.75);
}

// The sounds of spells: for each mana type one for the flight and one for the hit, and one for each kind of effect.
void MakeSpellSounds(const std::string& folder) {
    const struct {
        std::string name;
        double from, to;  // the range of the air noise
        const Instrument& body;
        double note, crack;
    } types[] = {{"fire", 50, 84, drum, 45, 78},
                 {"water", 76, 94, thumbPiano, 69, 81},
                 {"nature", 84, 98, wood, 62, 74},
                 {"earth", 40, 62, drum, 33, 69}};
    for (const auto& [name, from, to, body, note, crack] : types) {
        Sound flight(0.5);
        flight.Blow(0, 0.45, from, to, 1);
        flight.Strike(body, 0, note + 12, 0.25);
        flight.Save(folder + name + "_bolt.wav", 0.28);

        Sound hit(0.8);
        hit.Strike(drum, 0, 40, 0.5);
        hit.Strike(wood, 0, crack, 0.8);
        hit.Blow(0, 0.3, crack + 24, crack, 2.5);
        for (int i = 0; i < 4; ++i) hit.Strike(body, 0.045 * i, note + 5 * (i % 3), 0.5 - 0.1 * i);
        hit.AddRoom(0.25);
        hit.Save(folder + name + "_hit.wav", 0.5);
    }
    Sound charge(1);
    charge.Blow(0, 0.95, 62, 93, 1);
    charge.Save(folder + "charge.wav", 0.14);

    const struct {
        std::string name;
        const Instrument& voice;
        std::vector<double> notes;
        double step, volume;
    } effects[] = {
        {"heal", glass, {74, 78, 81, 86, 90}, 0.07, 0.4},  {"boon", thumbPiano, {62, 69, 74, 81}, 0.06, 0.33},
        {"hex", thumbPiano, {75, 72, 69, 63}, 0.09, 0.38}, {"shield", glass, {62, 69, 74}, 0.03, 0.4},
        {"block", glass, {93, 86, 98}, 0.01, 0.27},        {"shatter", glass, {98, 91, 86, 95, 81, 74}, 0.035, 0.25}};
    for (const auto& [name, voice, notes, step, volume] : effects) {
        Sound effect(1.1);
        for (std::size_t i = 0; i < notes.size(); ++i)
            effect.Strike(voice, step * static_cast<double>(i), notes[i], 0.5);
        effect.AddRoom(0.4);
        effect.Save(folder + name + ".wav", volume);
    }
}

// The sound of hits on each hero: Bram is iron, Maren water, Odalys wood, Quill cloth and coins.
void MakeHeroSounds(const std::string& folder) {
    const struct {
        std::string name;
        const Instrument& body;
        std::vector<double> notes;
        double air;
    } heroes[] = {{"bram", glass, {81, 88}, 74},
                  {"maren", thumbPiano, {74, 79}, 90},
                  {"odalys", wood, {69, 64}, 78},
                  {"quill", wood, {86, 93}, 98}};
    for (const auto& [name, body, notes, air] : heroes) {
        for (int i = 0; i < 2; ++i) {
            Sound hurt(0.3);
            hurt.Strike(drum, 0, 57, 0.3);
            hurt.Blow(0, 0.16, air, air - 14, 1.5);
            hurt.Strike(body, 0.01, notes[static_cast<std::size_t>(i)], 0.5);
            hurt.Save(folder + name + "_hurt_" + std::to_string(i + 1) + ".wav", 0.22);
        }
    }
}

// The sounds of tokens that harm or help, and of time that runs back.
void MakeTokenSounds(const std::string& folder) {
    const struct {
        std::string name;
        const Instrument& voice;
        std::vector<double> notes;
        double volume;
    } tokens[] = {{"harm", wood, {75, 69}, 0.25}, {"help", glass, {81, 86}, 0.16}, {"rewind", wood, {74, 78, 81}, 0.2}};
    for (const auto& [name, voice, notes, volume] : tokens) {
        Sound token(0.35);
        for (std::size_t i = 0; i < notes.size(); ++i)
            token.Strike(voice, 0.05 * static_cast<double>(i), notes[i], 0.6);
        token.Save(folder + name + ".wav", volume);
    }
}

// A crowd consists of many independent voices.
Sound MakeCrowd(double seconds, int voices, double lowest, double bend, bool loops = false) {
    Sound crowd(seconds, 22050, loops);
    std::mt19937 random(7);
    const auto pick = [&](double from, double to) { return from + (to - from) * random() / 4294967296.0; };
    for (int i = 0; i < voices; ++i) {
        const double start = pick(0, loops ? seconds : seconds * 0.35), length = pick(0.3, seconds * 0.5);
        const double note = pick(lowest, lowest + 16);
        crowd.StandAt(pick(-0.9, 0.9));
        crowd.Blow(start, std::min(length, 1.4), note, note + bend, pick(0.2, 1));
    }
    crowd.AddRoom(0.5, 0.08);
    return crowd;
}

// The sounds of the map and its rewards.
void MakeMapSounds(const std::string& folder) {
    Sound fight(0.7);
    fight.Strike(drum, 0, 38, 1);
    for (const double note : {62.0, 69.0}) fight.Strike(thumbPiano, 0.02, note, 0.4);
    fight.Save(folder + "fight.wav", 0.4);

    Sound sparks(0.7);
    sparks.Blow(0, 0.5, 80, 102, 0.5);
    for (const double note : {86.0, 90.0, 93.0}) sparks.Strike(glass, (note - 86) / 50, note, 0.25);
    sparks.Save(folder + "sparks.wav", 0.3);

    Sound points(1.1);
    const double scale[] = {74, 76, 78, 81, 83, 86};
    for (int i = 0; i < 6; ++i) points.Strike(thumbPiano, 0.08 * i, scale[i], 0.5);
    points.Save(folder + "points.wav", 0.45);

    Sound unlock(1.8);
    unlock.Strike(wood, 0, 62, 0.8);
    const double fanfare[] = {69, 74, 78, 81};
    for (int i = 0; i < 4; ++i) unlock.Strike(glass, 0.1 + 0.1 * i, fanfare[i], 0.5);
    for (const double note : {50.0, 62.0, 66.0, 86.0}) unlock.Strike(thumbPiano, 0.5, note, 0.5);
    unlock.AddRoom(0.4);
    unlock.Save(folder + "stage_unlock.wav", 0.6);

    Sound wakes(1.8, 22050);
    wakes.Blow(0, 0.7, 62, 90, 2);
    for (const double start : {0.0, 0.28}) wakes.Strike(drum, start, 35, 1);
    for (const double note : {59.0, 62.0, 66.0, 78.0}) wakes.Strike(thumbPiano, 0.28, note, 0.5);
    wakes.AddRoom(0.5);
    wakes.Save(folder + "boss_wakes.wav", 0.6);

    Sound hit(1.2, 22050);
    hit.Blow(0, 0.6, 98, 69, 2.5);
    for (int i = 0; i < 3; ++i) {
        hit.Strike(drum, 0.13 * i, 45 - 5 * i, 0.5);
        hit.Strike(wood, 0.13 * i, 74 - 5 * i, 0.8);
    }
    hit.AddRoom(0.4);
    hit.Save(folder + "boss_hit.wav", 0.55);

    Sound chest(1.6);
    chest.Strike(wood, 0, 50, 1);
    chest.Blow(0, 0.45, 70, 102, 0.6);
    for (const double note : {74.0, 78.0, 81.0, 86.0, 90.0}) chest.Strike(glass, (note - 70) / 60, note, 0.4);
    chest.AddRoom(0.4);
    chest.Save(folder + "chest_open.wav", 0.42);

    Sound item(0.45);
    item.Strike(wood, 0, 74, 0.7);
    item.Strike(glass, 0.03, 86, 0.5);
    item.Save(folder + "item.wav", 0.35);
}

// The sounds of buttons, dialogs and rewards.
void MakeMenuSounds(const std::string& folder) {
    Sound click(0.12);
    click.Strike(wood, 0, 81, 1);
    click.Save(folder + "button_click.wav", 0.5);

    Sound toggle(0.2);
    toggle.Strike(wood, 0, 74, 0.7);
    toggle.Strike(wood, 0.06, 81, 1);
    toggle.Save(folder + "toggle.wav", 0.45);

    Sound tab(0.25);
    tab.Strike(wood, 0, 78, 0.8);
    tab.Blow(0, 0.2, 86, 98, 0.25);
    tab.Save(folder + "tab.wav", 0.4);

    Sound open(0.6);
    open.Blow(0, 0.35, 72, 96, 0.5);
    open.Strike(thumbPiano, 0.08, 69, 0.5);
    open.Strike(thumbPiano, 0.16, 74, 0.6);
    open.Save(folder + "dialog_open.wav", 0.28);

    Sound close(0.5);
    close.Blow(0, 0.3, 96, 70, 0.5);
    close.Strike(thumbPiano, 0.05, 74, 0.4);
    close.Strike(thumbPiano, 0.13, 69, 0.5);
    close.Save(folder + "dialog_close.wav", 0.25);

    Sound popup(0.9);
    popup.Strike(glass, 0, 74, 0.6);
    popup.Strike(glass, 0.09, 81, 0.7);
    popup.AddRoom(0.3);
    popup.Save(folder + "popup.wav", 0.3);

    Sound error(0.5);
    for (const double start : {0.0, 0.13}) {
        error.Strike(wood, start, 69, 1);
        error.Strike(wood, start, 70, 0.8);
        error.Strike(thumbPiano, start, 45, 0.5);
    }
    error.Save(folder + "error.wav", 0.4);

    Sound reward(1.8);
    const double rise[] = {74, 78, 81, 86};
    for (int i = 0; i < 4; ++i) reward.Strike(glass, 0.08 * i, rise[i], 0.5 + 0.1 * i);
    reward.Strike(thumbPiano, 0.24, 62, 0.5);
    reward.AddRoom(0.4);
    reward.Save(folder + "reward.wav", 0.42);

    Sound coin(0.22);
    coin.Strike(wood, 0, 98, 0.5);
    coin.Strike(glass, 0.012, 93, 0.6);
    coin.Save(folder + "coin.wav", 0.2);

    Sound coins(0.7);
    const double spill[] = {86, 93, 90, 98, 93, 102};
    for (int i = 0; i < 6; ++i) coins.Strike(glass, 0.035 * i, spill[i], 0.7 - 0.08 * i);
    coins.Blow(0, 0.3, 74, 98, 0.5);
    coins.Save(folder + "coins.wav", 0.3);

    Sound levelUp(2.8);
    const double fanfare[] = {62, 66, 69, 74, 78, 81, 86, 90, 93};
    for (int i = 0; i < 9; ++i) levelUp.Strike(i < 4 ? thumbPiano : glass, 0.07 * i, fanfare[i], 0.5);
    for (const double note : {50.0, 62.0, 69.0, 74.0, 78.0}) levelUp.Strike(thumbPiano, 0.7, note, 0.6);
    for (int i = 0; i < 6; ++i) levelUp.Strike(glass, 0.85 + 0.11 * i, i % 2 ? 93 : 98, 0.2 - 0.025 * i);
    levelUp.Blow(0, 0.9, 70, 100, 0.4);
    levelUp.AddRoom(0.5);
    levelUp.Save(folder + "level_up.wav", 0.45);
}

}

int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "Needs the folder to write to\n";
        return 1;
    }
    const std::string folder = std::string(arguments[1]) + "/";

    MakeMenuSounds(folder);
    MakeMenuMusic().Save(folder + "menu_music.wav", 0.35);
    MakeMatchSounds(folder + "match/");
    MakeMatchmakingSounds(folder + "matchmaking/");
    MakeMapSounds(folder + "map/");
    MakeSpellSounds(folder + "spells/");
    MakeHeroSounds(folder + "heroes/");
    MakeTokenSounds(folder + "tokens/");
    MakeCrowd(2.4, 70, 66, 7).Save(folder + "arena/cheer.wav", 0.4);
    MakeCrowd(1.8, 50, 62, -9).Save(folder + "arena/groan.wav", 0.35);
    MakeCrowd(9, 160, 54, 2, true).Save(folder + "arena/murmur.wav", 0.12);
}
