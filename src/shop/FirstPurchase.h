#pragma once

// Whether the player still has the bonus before him that doubles his first pack.
bool HasFirstPurchaseBonus();
