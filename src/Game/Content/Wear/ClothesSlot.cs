/*
 * Numbers the places on the body that a piece of clothing lists in ClothesInfo.OccupiedSlots.
 */
namespace Halyard.Game.Content;

/// <summary>Clothing slots of the body, from the inside out.</summary>
public enum ClothesSlot
{
    /// <summary>
    /// An unset value is Head, not None, because Head is 0.
    /// </summary>
    None = -1, Head = 0, Face = 10, Body = 20, Arms = 30, Forearms = 40, Hands = 50, Thighs = 60, Shins = 70, Ankle = 75, Foots = 80,
    ExternalBody = 90, ExternalFoots = 100, ExternalForearms = 110, Hat = 120, Glass = 130, Mask = 140, LeftBracelet = 150, RightBracelet = 160,
    /// <summary>
    /// BackPack or SkateBoardChest as the first occupied slot makes a piece travel gear.
    /// </summary>
    LeftHuckle = 170, RightHuckle = 180, LeftPalm = 190, RightPalm = 200, LeftToe = 210, RightToe = 220, BackPack = 250, SkateBoardChest = 270,
    SkateBoardFoot = 271, FaceScan = 272, AlternativeWeapon = 273, Cloak = 280, Suit = 290,
}
