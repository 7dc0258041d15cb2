/*
 * Chooses and places the signs of one wall from its style, its lot and chance. Trim is the entry:
 * a wall that bears a picture gets AddPicture and nothing more, while others may get a shed name,
 * a blade or a framed poster. AddPicture first lets BlindWallTrimmer cover the wall and goes on to
 * a ghost sign or poster only if that returns false. Everything but the blade is drawn into
 * house.Sketch; the blade goes into house.Cloth, with house.AddsLedges on just while its block is
 * built.
 */
using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models signs and pictures on walls: adverts, murals, ghost signs, neon blades and the numbers of sheds.</summary>
internal readonly struct AdvertTrimmer(Trimming house, HouseWall wall)
{
    private static readonly string[] Blades = ["Revue", "Cabaret", "Palace", "Magic", "Dancing", "Tonight", "Hotel", "Band"];
    private static readonly string[] Sheds = ["Shed 1", "Shed 2", "Shed 4", "Shed 7", "Shed 9", "Ballast", "Heave & Ho", "Dry goods", "Wet goods"];

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);
    private readonly WallFrame frame = wall.Frame;
    private readonly Building building = wall.Building;

    public void Trim()
    {
        var style = wall.Style;
        if (wall.BearsPicture) AddPicture();
        // The picture comes before this return, so a party wall that bears one still gets it, but
        // no other sign.
        if (wall.BearsPicture || wall.Use == WallUse.Party || building.Form == BuildingForm.BackHouse) return;
        if (style.Has(Feature.ShedNumber) && wall.Use != WallUse.Street && frame.Length > 14) AddShedName();
        if (wall.Use != WallUse.Street || wall.Storeys < 3 || wall.Rooms < 2) return;
        if (style.Has(Feature.Neon) && house.Chance(0.7f)) AddBlade();
        // BalconyTrimmer hangs fire escapes only where this remainder is 1, so a wall never gets
        // both.
        if (style.Has(Feature.Stacks) && wall.Rooms > 3 && wall.Lot % 3 != 1) AddFrontMural();
        // With its middle two rooms in and a width of 3.6 rooms, the advert spans 0.2 to 3.8
        // rooms, which a wall of six rooms can hold.
        if (building.Form == BuildingForm.Podium && wall.Rooms > 5 && house.Chance(0.4f))
            AddFramed(Poster.Advert(wall.Lot), 2 * wall.RoomWidth, wall.FloorOf(2) + 0.6f, 3.6f * wall.RoomWidth);
    }

    private void AddPicture()
    {
        if (new BlindWallTrimmer(house, wall).Cover()) return;
        float low = Math.Max(wall.HiddenUpTo, wall.FloorOf(1)) + 0.4f, high = building.Top - 0.4f;
        float room = frame.Length - 1.6f, middle = frame.Length / 2;
        if (wall.Style.Has(Feature.GhostSigns) && house.Chance(0.45f))
        {
            AddGhostSign(middle, high, room);
            return;
        }
        bool isMural = wall.Style.Has(Feature.Murals) && house.Chance(0.7f), isTall = high - low > room * 1.1f;
        var poster = isMural ? Poster.Mural(wall.Lot / 5) : isTall ? Poster.Bill(wall.Lot / 5) : Poster.Advert(wall.Lot / 5);
        // HeightAt(1) serves as the height for each metre of width: with 6 m free and a poster 1.5
        // m high at 1 m, the width is at most 4 m. The poster then hangs from the top edge down.
        float width = Math.Min(room, (high - low) / poster.HeightAt(1));
        poster.Hang(house.Sketch, frame.At(middle, high - poster.HeightAt(width) / 2, WallShapes.Proud), frame.Normal, width);
    }

    /// <summary>A faded name and slogan, painted on the bricks long ago.</summary>
    private void AddGhostSign(float middle, float high, float width)
    {
        const float height = 3.6f, fading = 0.5f;
        var shop = house.Signs[wall.Lot / 5 % Poster.Adverts];
        var bricks = BuildingModeller.SideOf(building).Colour;
        // The ink moves a quarter of the way to the bricks and the board half way, so the letters
        // fade less than their ground.
        var ink = shop.Letters.Towards(bricks, fading / 2);
        var ground = shop.Board.Towards(bricks, fading);
        shapes.Panel(middle - width / 2, middle + width / 2, high - height, high, WallShapes.Proud / 2, ground, Surfaces.Brick);
        new SignText(shop.Name, 1.3f, ink).Within(width - 0.8f).Write(house.Sketch, frame.At(middle, high - 1.3f, WallShapes.Proud), frame.Normal);
        new SignText(shop.Slogan, 0.5f, ink).Within(width - 1).Write(house.Sketch, frame.At(middle, high - 2.7f, WallShapes.Proud), frame.Normal);
    }

    /// <summary>A mural on boards over the windows of whole rooms.</summary>
    private void AddFrontMural()
    {
        int rooms = Math.Min(3, wall.Storeys - 1);
        // The mural is kept half a metre narrower than both the rooms it covers and the height of
        // as many storeys. A house of three storeys gives two rooms and two storeys.
        float width = Math.Min(rooms * wall.RoomWidth, wall.FloorOf(1 + rooms) - wall.FloorOf(1)) - 0.5f;
        AddFramed(Poster.Mural(wall.Lot / 3), rooms * wall.RoomWidth / 2, wall.FloorOf(1) + 0.25f, width);
    }

    private void AddFramed(Poster poster, float middle, float low, float width)
    {
        const float rim = 0.1f, front = 0.16f;
        float high = low + poster.HeightAt(width);
        shapes.Block(middle - width / 2 - rim, middle + width / 2 + rim, low - rim, high + rim, 0, front, Paints.Iron);
        poster.Hang(house.Sketch, frame.At(middle, (low + high) / 2, front + WallShapes.Proud / 2), frame.Normal, width);
    }

    /// <summary>An upright sign across the pavement, read from both directions.</summary>
    private void AddBlade()
    {
        const float front = 1.5f, half = 0.12f, letter = 0.72f, step = 0.92f;
        string word = house.Pick(Blades);
        // The whole-number division puts the blade on the line between two rooms: five rooms give
        // 2 * RoomWidth. "Tonight" needs 7 * 0.92 + 0.5 = 6.94 m, and a word that would rise above
        // the roof leaves the house without a blade.
        float at = wall.Rooms / 2 * wall.RoomWidth, low = wall.FloorOf(1) + 0.7f, high = low + word.Length * step + 0.5f;
        if (high > building.Top) return;
        var (ink, edge) = house.Chance(0.65f) ? (Paints.Teal, Paints.Amber) : (Paints.Amber, Paints.Teal);
        var cloth = new WallShapes(house.Cloth, frame);
        house.AddsLedges = true;
        cloth.Block(at - half, at + half, low, high, 0, front, PaintColour.Parse("#16343a"));
        house.AddsLedges = false;
        var text = new SignText(word, letter, ink, IsNeon: true);
        cloth.Glow(at - 0.05f, at + 0.05f, low, high, front + 0.02f, edge);
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
            text.WriteDown(house.Cloth, frame.At(at + side * (half + 0.03f), high - 0.7f, 0.85f), shapes.Right * side, step);
    }

    /// <summary>The name of a shed on a yellow board above its doors.</summary>
    private void AddShedName()
    {
        const float height = 2;
        if (wall.Storeys < 2) return;
        // The seed belongs to the building, so all its walls that bear a shed name show the same
        // one. The board is then cut to the width of the text.
        var name = new SignText(Sheds[building.Seed % Sheds.Length], height * 0.7f, Paints.Iron);
        float middle = frame.Length / 2, half = name.Width / 2 + 0.6f, low = wall.FloorOf(1) - 0.1f;
        shapes.Panel(middle - half, middle + half, low, low + height, WallShapes.Proud, wall.Style.Trim);
        name.Write(house.Sketch, frame.At(middle, low + height / 2, 2 * WallShapes.Proud), frame.Normal);
    }
}
