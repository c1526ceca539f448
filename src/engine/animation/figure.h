#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animator_graph.h"
#include "engine/component.h"

namespace quintara::engine {

// What a figure is made of: parts of a drawing that hang on bones, and clips that move the bones.
//
//     {
//       "type": "Skeleton",
//       "bones": [{"name": "Body", "position": [0, 150]}, {"name": "Hand", "parent": "Body", "position": [60, 230]}],
//       "parts": [{"name": "Sleeve", "bone": "Body", "tip": "Hand", "area": [0, 0, 80, 140], "position": [20, 200]}],
//       "clips": {"Idle": "heroes/clips/idle", "Wave": {"type": "AnimationClip", "curves": {"Hand:rotation": ...}}}
//     }
//
// It is described as it stands when nothing moves it, with its feet at the origin: the position of a bone is its joint,
// that of a part its lower left corner. The area is counted from the lower left corner of the drawing. Parts are drawn
// in their order; one without a bone stands still, and one with a tip bends on the way from its bone to that.
//
// Curves are named "Hand:rotation", "Hand:position.x", "Hand:scale" or "Sleeve:alpha". Positions are added.
class Skeleton : public Asset {
public:
    struct Bone {
        static void Describe(Description<Bone>& d);

        std::string name, parent;
        Vector2 position;
        int parentIndex = -1;
    };
    struct Part {
        static void Describe(Description<Part>& d);

        std::string name, bone, tip;
        Rect area;
        Vector2 position;
        float alpha = 1;
        int boneIndex = -1, tipIndex = -1;
    };
    struct Movement {
        int value;  // of the pose
        const Curve* curve;
    };
    struct Clip {
        float length;
        std::vector<Movement> movements;
    };
    static void Describe(Description<Skeleton>& d);

    const std::vector<Bone>& Bones() const { return bones; }  // parents first
    const std::vector<Part>& Parts() const { return parts; }
    const Clip* FindClip(std::string_view name) const;  // or null
    int FindBone(std::string_view name) const;          // or -1

    // A pose has some values for each bone, then the alpha of each part.
    using Pose = std::vector<float>;
    const Pose& Rest() const { return rest; }
    float AlphaOf(const Pose& pose, std::size_t part) const { return pose[bones.size() * valuesPerBone + part]; }
    // Where the pose brings the points that hang on each bone.
    void Place(const Pose& pose, std::vector<Matrix>& bonePlaces) const;

protected:
    void OnLoaded() override;  // throws when names lead nowhere

private:
    static constexpr std::size_t valuesPerBone = 5;

    void AddMovements(Clip& clip, const std::string& path, const Curve& curve) const;

    std::vector<Bone> bones;
    std::vector<Part> parts;
    std::map<std::string, const AnimationClip*> clips;

    Pose rest;
    std::map<std::string, Clip, std::less<>> readyClips;
};

// Plays the clips of a skeleton, on several tracks if need be: what a higher one moves, the lower ones don't. A
// FigureRenderer beside it draws the result. While disabled it stands still.
class Figure : public Component, public IPerFrame {
public:
    static void Describe(Description<Figure>& d);

    const Skeleton* GetSkeleton() const { return skeleton; }

    bool HasClip(std::string_view clip) const { return skeleton && skeleton->FindClip(clip); }
    // In place of what the track plays and what waits there; the figure glides into it. One that does not loop stays
    // in its last pose until something follows. A clip that the skeleton does not have changes nothing.
    void Play(std::string_view clip, bool loops, int track = 0, float speed = 1);
    void Queue(std::string_view clip, bool loops, int track = 0);  // after the current round of what plays last
    std::string_view CurrentClip(int track = 0) const;             // empty when there is none
    void SetFade(float seconds) { fade = seconds; }                // from one clip to the next

    Vector2 Carry(int bone, Vector2 point) const;  // where a point on the bone is now, in the figure's space
    const Skeleton::Pose& GetPose() const { return pose; }
    int Version() const { return version; }  // grows with each change of the pose

    void OnFrame() override;

protected:
    void OnFieldsSet() override;

private:
    struct Entry {
        std::string name;
        const Skeleton::Clip* clip = nullptr;
        bool loops = false;
        float speed = 1;
    };
    struct Track {
        Entry current;
        float time = 0;
        std::deque<Entry> queue;
    };

    Track& TrackAt(int index);
    void Begin(Track& track, Entry entry, float time);
    void Advance(Track& track, float seconds);
    void Show();

    const Skeleton* skeleton = nullptr;
    std::string startClip;  // loops from the beginning
    float fade = 0.12f;     // seconds from one clip to the next

    const Skeleton* shown = nullptr;  // that the following belong to
    std::vector<Track> tracks;
    Skeleton::Pose pose, poseBefore;  // the latter is left behind
    Skeleton::Pose shownPose;         // to tell whether anything has moved
    float fadeLeft = 0;
    std::vector<Matrix> bonePlaces;
    int version = 0;
};

// Keeps its object where a bone carries it. It lies directly below the figure.
class BoneFollower : public Component, public ILatePerFrame {
public:
    static void Describe(Description<BoneFollower>& d);
    void OnLateFrame() override;

protected:
    void OnCreated() override;

private:
    std::string bone;
    Ref<Figure> figure;
    int boneIndex = -1;
    Vector2 restPlace;
};

}
