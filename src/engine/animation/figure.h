#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animator_graph.h"
#include "engine/component.h"

namespace quintara::engine {

// A skeleton for 2D animation: parts of a drawing are attached to bones, and clips move the bones.
//
//     {
//       "type": "Skeleton",
//       "bones": [{"name": "Body", "position": [0, 150]}, {"name": "Hand", "parent": "Body", "position": [60, 230]}],
//       "parts": [{"name": "Sleeve", "bone": "Body", "tip": "Hand", "area": [0, 0, 80, 140], "position": [20, 200]}],
//       "clips": {"Idle": "heroes/clips/idle", "Wave": {"type": "AnimationClip", "curves": {"Hand:rotation": ...}}}
//     }
//
// The data describes the rest pose, with the feet at the origin. The position of a bone is its joint, that of a part is
// its lower left corner. `area` is the part's rectangle in the drawing, counted from the lower left corner. Parts are
// drawn in their order. A part without a bone does not move, and one with a `tip` bends between its bone and the tip.
//
// Curves are named "Hand:rotation", "Hand:position.x", "Hand:scale" or "Sleeve:alpha". A position is an offset from the
// rest pose.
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
        int value;  // index into the pose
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

    // A pose has `valuesPerBone` values for each bone, followed by the alpha of each part.
    using Pose = std::vector<float>;
    const Pose& Rest() const { return rest; }
    float AlphaOf(const Pose& pose, std::size_t part) const { return pose[bones.size() * valuesPerBone + part]; }
    // Computes the transform of each bone in this pose.
    void Place(const Pose& pose, std::vector<Matrix>& bonePlaces) const;

protected:
    void OnLoaded() override;  // throws if a name does not exist

private:
    static constexpr std::size_t valuesPerBone = 5;

    void AddMovements(Clip& clip, const std::string& path, const Curve& curve) const;

    std::vector<Bone> bones;
    std::vector<Part> parts;
    std::map<std::string, const AnimationClip*> clips;

    Pose rest;
    std::map<std::string, Clip, std::less<>> readyClips;
};

// Plays clips of a skeleton, optionally on several tracks: a higher track overrides the values that it animates. A
// FigureRenderer on the same object draws the result. A disabled figure stands still.
class Figure : public Component, public IPerFrame {
public:
    static void Describe(Description<Figure>& d);

    const Skeleton* GetSkeleton() const { return skeleton; }

    bool HasClip(std::string_view clip) const { return skeleton && skeleton->FindClip(clip); }
    // Replaces the current clip of the track and its queue, with a short fade. A clip that does not loop stays in its
    // last pose until another follows. Unknown clips are ignored.
    void Play(std::string_view clip, bool loops, int track = 0, float speed = 1);
    // Plays it after the current loop, or after the clips that are queued.
    void Queue(std::string_view clip, bool loops, int track = 0);
    std::string_view CurrentClip(int track = 0) const;  // empty when there is none
    void SetFade(float seconds) { fade = seconds; }     // length of the fade between clips

    Vector2 Carry(int bone, Vector2 point) const;  // where a point on the bone is now, in the figure's space
    const Skeleton::Pose& GetPose() const { return pose; }
    int Version() const { return version; }  // increases whenever the pose changes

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

    const Skeleton* shown = nullptr;  // the skeleton to which the following members belong
    std::vector<Track> tracks;
    Skeleton::Pose pose, poseBefore;  // `poseBefore`: from which the fade starts
    Skeleton::Pose shownPose;         // to detect changes
    float fadeLeft = 0;
    std::vector<Matrix> bonePlaces;
    int version = 0;
};

// Moves its object along with a bone. The figure must be on the parent object.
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
