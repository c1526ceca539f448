#pragma once

namespace quintara::backend {
struct BackendClanIcon;
}

namespace quintara::player {

// The parts that make up the banner of a clan, by their ids.
struct ClanIcon {
    void Update(const backend::BackendClanIcon& record);
    backend::BackendClanIcon ToBackendData() const;

    int emblemId = 0, gemId = 0, iconId = 0, gradientId = 0;

    friend bool operator==(const ClanIcon&, const ClanIcon&) = default;
    static void Transfer(auto& bytes, auto& icon) { bytes(icon.emblemId, icon.gemId, icon.iconId, icon.gradientId); }
};

}
