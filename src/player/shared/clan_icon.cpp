/*
 * Copies a banner's four part ids from and to the backend's record; both lists are positional and
 * follow member order.
 */
#include "player/shared/clan_icon.h"

#include "backend/shared/clan_records.h"

namespace quintara::player {

void ClanIcon::Update(const backend::BackendClanIcon& record) {
    *this = {record.emblemId, record.gemId, record.iconId, record.gradientId};
}

backend::BackendClanIcon ClanIcon::ToBackendData() const { return {emblemId, gemId, iconId, gradientId}; }

}
