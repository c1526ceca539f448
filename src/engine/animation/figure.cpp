/*
 * Moves 2D figures by numbers in one flat pose. Loading resolves names to indices and turns each
 * curve into a write to one or two places of the pose. Per frame a figure starts from the rest
 * pose, lets its tracks overwrite values, fades from the pose before the last change of clip, and
 * has the skeleton compute a matrix per bone. Followers then read these matrices to place their
 * objects.
 */
#include "engine/animation/figure.h"

#include <algorithm>
#include <cmath>

#include "engine/scene_object.h"
#include "engine/text.h"

namespace quintara::engine {

void Skeleton::Bone::Describe(Description<Bone>& d) { d.Fields<&Bone::name, &Bone::parent, &Bone::position>(); }

void Skeleton::Part::Describe(Description<Part>& d) {
    d.Fields<&Part::name, &Part::bone, &Part::tip, &Part::area, &Part::position, &Part::alpha>();
}

void Skeleton::Describe(Description<Skeleton>& d) {
    using D = Skeleton;
    d.Base<Asset>().Fields<&D::bones, &D::parts, &D::clips>();
}

const Skeleton::Clip* Skeleton::FindClip(std::string_view name) const {
    const auto found = readyClips.find(name);
    return found == readyClips.end() ? nullptr : &found->second;
}

int Skeleton::FindBone(std::string_view name) const {
    const auto found = std::ranges::find(bones, name, &Bone::name);
    return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

void Skeleton::OnLoaded() {
    const auto indexOf = [&](const std::string& bone, const std::string& user) {
        const int index = bone.empty() ? -1 : FindBone(bone);
        if (index < 0 && !bone.empty()) {
            throw DataError(Format("{0}.json: '{1}' hangs on the unknown bone '{2}'", Path(), user, bone));
        }
        return index;
    };
    for (std::size_t i = 0; i < bones.size(); ++i) {
        bones[i].parentIndex = indexOf(bones[i].parent, bones[i].name);
        // Place() goes through the bones in list order and needs the parent's matrix first, so
        // bone 2 may hang on 0 or 1, but not on itself or on 3.
        if (bones[i].parentIndex >= static_cast<int>(i)) {
            throw DataError(Format("{0}.json: the bone '{1}' stands before its parent", Path(), bones[i].name));
        }
        // The order in which Place() reads them: x and y offset, rotation in degrees, x and y
        // scale. The alphas follow after the last bone, so with 2 bones that of part 0 is at index
        // 10.
        rest.insert(rest.end(), {0, 0, 0, 1, 1});
    }
    for (Part& part : parts) {
        part.boneIndex = indexOf(part.bone, part.name);
        part.tipIndex = indexOf(part.tip, part.name);
        rest.push_back(part.alpha);
    }
    for (const auto& [name, source] : clips) {
        Clip& clip = readyClips[name];
        clip.length = source->Length();
        // The movements keep the address of each curve, so the source clip has to live as long as
        // they are used.
        for (const auto& [path, curve] : source->curves) AddMovements(clip, path, curve);
    }
}

void Skeleton::AddMovements(Clip& clip, const std::string& path, const Curve& curve) const {
    static constexpr struct {
        std::string_view name;
        int first, count;
    } properties[] = {{"position.x", 0, 1}, {"position.y", 1, 1}, {"rotation", 2, 1},
                      {"scale.x", 3, 1},    {"scale.y", 4, 1},    {"scale", 3, 2}};
    // Without a colon this is the last index, which leaves the name empty, so that the path ends
    // in the error below.
    const auto colon = std::min(path.find(':'), path.size() - 1);
    const std::string_view owner = std::string_view(path).substr(0, colon), name = path.c_str() + colon + 1;
    const int bone = FindBone(owner);
    const auto part = std::ranges::find(parts, owner, &Part::name);
    const auto* const property = std::ranges::find(properties, name, &std::remove_cvref_t<decltype(*properties)>::name);
    if (name == "alpha" && part != parts.end()) {
        clip.movements.push_back({static_cast<int>(bones.size() * valuesPerBone + (part - parts.begin())), &curve});
    } else if (bone >= 0 && property != std::end(properties)) {
        for (int i = 0; i < property->count; ++i) {
            // For bone 1, "scale" writes 1 * 5 + 3 = 8 and then 9, both from the same curve.
            clip.movements.push_back({bone * static_cast<int>(valuesPerBone) + property->first + i, &curve});
        }
    } else {
        throw DataError(Format("{0}.json: there is no '{1}' to move", Path(), path));
    }
}

void Skeleton::Place(const Pose& pose, std::vector<Matrix>& bonePlaces) const {
    bonePlaces.resize(bones.size());
    for (std::size_t i = 0; i < bones.size(); ++i) {
        const float* const value = &pose[i * valuesPerBone];
        const float sine = std::sin(value[2] * pi / 180), cosine = std::cos(value[2] * pi / 180);
        Matrix own;
        own.x = {cosine * value[3], sine * value[3]};
        own.y = {-sine * value[4], cosine * value[4]};
        // Turns and scales about the joint, not about the origin. For a joint at (60, 230) turned
        // by 90 degrees, own.Vector gives (-230, 60) and the origin becomes (290, 170), which maps
        // the joint onto itself again.
        own.origin = Vector3(bones[i].position + Vector2{value[0], value[1]}) - own.Vector(bones[i].position);
        bonePlaces[i] = bones[i].parentIndex < 0 ? own : bonePlaces[bones[i].parentIndex] * own;
    }
}

void Figure::Describe(Description<Figure>& d) {
    d.Base<Component>().Fields<&Figure::skeleton, &Figure::startClip, &Figure::fade>();
}

void Figure::OnFieldsSet() {
    // Setting the fields again with the same skeleton leaves the playing clips alone. With another
    // one the tracks must go, because they point to clips of the old one.
    if (skeleton == shown) return;
    shown = skeleton;
    tracks.clear();
    shownPose.clear();
    fadeLeft = 0;
    if (!skeleton) return;
    pose = skeleton->Rest();
    Play(startClip, true);
    Show();
}

Figure::Track& Figure::TrackAt(int index) {
    if (index >= static_cast<int>(tracks.size())) tracks.resize(index + 1);
    return tracks[index];
}

void Figure::Play(std::string_view clip, bool loops, int track, float speed) {
    if (!HasClip(clip)) return;
    TrackAt(track).queue.clear();
    Begin(TrackAt(track), {std::string(clip), skeleton->FindClip(clip), loops, speed}, 0);
}

void Figure::Queue(std::string_view clip, bool loops, int track) {
    if (!HasClip(clip)) return;
    if (!TrackAt(track).current.clip) return Play(clip, loops, track);
    TrackAt(track).queue.push_back({std::string(clip), skeleton->FindClip(clip), loops});
}

std::string_view Figure::CurrentClip(int track) const {
    return track < static_cast<int>(tracks.size()) ? std::string_view(tracks[track].current.name) : std::string_view();
}

void Figure::Begin(Track& track, Entry entry, float time) {
    // One fade serves all tracks. It starts from the current pose, even in the middle of another
    // fade, so a quick change of clips blends on from there.
    fadeLeft = version > 0 ? fade : 0;  // there is no earlier pose to fade from
    poseBefore = pose;
    track.current = std::move(entry);
    track.time = time;
}

void Figure::Advance(Track& track, float seconds) {
    if (!track.current.clip) return;
    track.time += seconds * track.current.speed;
    const float length = track.current.clip->length;
    if (track.time < length) return;
    if (!track.queue.empty()) {
        Entry next = std::move(track.queue.front());
        track.queue.pop_front();
        // The time beyond the end carries over: at 1.05 in a clip of 1 second, the next one begins
        // at 0.05.
        return Begin(track, std::move(next), track.time - length);
    }
    // With a length of 2, a time of 4.5 becomes 0.5 in a loop and 2 otherwise. A length of 0 is
    // left out because fmod would give NaN.
    track.time = track.current.loops && length > 0 ? std::fmod(track.time, length) : length;
}

void Figure::OnFrame() {
    if (!skeleton) return;
    const float seconds = The<Clock>().DeltaTime();
    // Counted down before the tracks advance, so that a fade which begins in this frame still has
    // its full length.
    fadeLeft = std::max(fadeLeft - seconds, 0.0f);
    for (Track& track : tracks) Advance(track, seconds);
    Show();
}

void Figure::Show() {
    // Starting from rest lets values return there when no current clip moves them.
    pose = skeleton->Rest();
    for (const Track& track : tracks) {
        if (!track.current.clip) continue;
        for (const auto& [value, curve] : track.current.clip->movements) pose[value] = curve->Evaluate(track.time);
    }
    if (fadeLeft > 0 && fade > 0) {
        for (std::size_t i = 0; i < pose.size(); ++i) pose[i] = Lerp(pose[i], poseBefore[i], fadeLeft / fade);
    }
    if (pose == shownPose) return;
    shownPose = pose;
    skeleton->Place(pose, bonePlaces);
    ++version;
}

Vector2 Figure::Carry(int bone, Vector2 point) const {
    return bone < 0 || !skeleton ? point : static_cast<Vector2>(bonePlaces[bone].Point(point));
}

void BoneFollower::Describe(Description<BoneFollower>& d) { d.Base<Component>().Fields<&BoneFollower::bone>(); }

void BoneFollower::OnCreated() {
    figure = Object().Parent() ? Object().Parent()->Get<Figure>() : nullptr;
    if (figure && figure->GetSkeleton()) boneIndex = figure->GetSkeleton()->FindBone(bone);
    // Carry() gets this place each frame, not the last result, so the movement does not add up.
    restPlace = static_cast<Vector2>(GetTransform().LocalPosition());
}

void BoneFollower::OnLateFrame() {
    if (figure) GetTransform().SetLocalPosition(figure->Carry(boneIndex, restPlace));
}

}
