/*
 * Hangs balconies, sun decks and fire escapes on a wall according to the features of its style.
 * Trim turns away party walls, picture walls, back houses and walls of a single room, then calls
 * one method for each feature; iron balconies need a street wall as well. These methods derive
 * positions from room and storey numbers and share AddFloor for slabs, and some AddBreastwork for
 * parapets. Both helpers switch house.AddsLedges on for chosen faces and leave it off, so rails,
 * blinds and stairs are built without it.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models balconies and fire escapes. Whatever is deep enough to stand on is solid.</summary>
internal readonly struct BalconyTrimmer(Trimming house, HouseWall wall)
{
    private const float Slab = 0.14f;

    private static readonly PaintColour[] Blinds = [Paints.SeaBlue, Paints.Coral, Paints.Yellow];

    private readonly WallShapes shapes = new(house.Cloth, wall.Frame);

    public void Trim()
    {
        if (wall.Rooms < 2 || wall.Use == WallUse.Party || wall.BearsPicture || wall.Building.Form == BuildingForm.BackHouse) return;
        var style = wall.Style;
        if (style.Has(Feature.FlagBalconies)) AddFlagBalconies();
        if (style.Has(Feature.FireEscapes) && wall.Rooms > 3 && wall.Lot % 3 == 1) AddFireEscape();
        if (style.Has(Feature.SunBalconies)) AddSunBalconies();
        if (wall.Use != WallUse.Street) return;
        if (style.Has(Feature.IronBalconies)) AddIronBalconies();
    }

    /// <summary>Iron balconies: one along the whole front on the second storey, and small ones at every other window of the next.</summary>
    private void AddIronBalconies()
    {
        const int longStorey = 2;
        const float front = 0.7f;
        // At least four storeys are needed, since storeys 2 and 3, counted from 0, both get
        // balconies.
        if (wall.Storeys <= longStorey + 1) return;
        float floor = wall.FloorOf(longStorey) + 0.3f;
        AddFloor(0.4f, wall.Frame.Length - 0.4f, floor, front, wall.Style.Trim);
        shapes.Railings(0.45f, wall.Frame.Length - 0.45f, floor, front - 0.05f, Paints.Iron);
        // Corbels stand on the lines between rooms, not at the ends, and stop at the underside of
        // the slab.
        for (int room = 1; room < wall.Rooms; room++)
            shapes.Corbel(room * wall.RoomWidth - 0.12f, room * wall.RoomWidth + 0.12f, floor - 0.7f, floor - Slab, front - 0.1f, wall.Style.Trim);
        floor = wall.FloorOf(longStorey + 1) + 0.45f;
        // The lot decides whether even or odd rooms are taken: lot 7 with five rooms gives rooms 1
        // and 3.
        for (int room = wall.Lot % 2; room < wall.Rooms; room += 2)
        {
            shapes.Corbel(wall.MiddleOf(room) - 1.1f, wall.MiddleOf(room) + 1.1f, floor - 0.3f, floor, 0.3f, wall.Style.Trim);
            shapes.Railings(wall.MiddleOf(room) - 1.05f, wall.MiddleOf(room) + 1.05f, floor, 0.26f, Paints.Iron);
        }
    }

    /// <summary>
    /// Decks with blinds over some of the windows. On some houses they run along every storey, as on a liner, on others they hang in groups of a few rooms
    /// that move on from one pair of storeys to the next.
    /// </summary>
    private void AddSunBalconies()
    {
        const int group = 3;
        var blind = Blinds[wall.Building.Seed % Blinds.Length];
        bool isWhole = wall.Use == WallUse.Street && (wall.Building.Seed % 3 == 0 || wall.Rooms <= group);
        for (int storey = 1; storey < wall.Storeys; storey++)
        {
            // Groups start at room 0 on storey 1, at room 2 on storeys 2 and 3, and at room 0
            // again on 4 and 5. One room stays free between groups, so with eight rooms storey 2
            // has decks over rooms 2 to 4 and 6 to 7, the last one cut off by the wall's end. A
            // whole deck takes a single pass, as the step is longer than the wall.
            int first = isWhole ? 0 : storey / 2 % 2 * (group - 1), rooms = isWhole ? wall.Rooms : group;
            for (int room = first; room < wall.Rooms; room += rooms + 1) AddSunDeck(storey, room, Math.Min(room + rooms, wall.Rooms), blind);
        }
    }

    private void AddSunDeck(int storey, int firstRoom, int endRoom, PaintColour blind)
    {
        const float front = 1.1f, blindFront = 0.95f, drop = 0.5f, hem = 0.14f, inset = 0.3f;
        float left = firstRoom * wall.RoomWidth + inset, right = endRoom * wall.RoomWidth - inset;
        float floor = wall.FloorOf(storey) + 0.25f;
        AddFloor(left, right, floor, front, Paints.White);
        AddBreastwork(left, right, floor, 0.4f, front, storey % 2 == 0 ? Paints.White : blind);
        shapes.Bar(new(left, floor + Cutouts.RailingHeight, front), new(right, floor + Cutouts.RailingHeight, front), 0.06f, Paints.White);
        // Towards a court there is little sun.
        for (int room = firstRoom; room < endRoom && wall.Use == WallUse.Street; room++)
        {
            float middle = wall.MiddleOf(room), high = wall.FloorOf(storey) + 2.92f;
            shapes.Block(middle - 0.03f, middle + 0.03f, floor, floor + Cutouts.RailingHeight, front - 0.03f, front + 0.03f, Paints.White);
            if (!house.Chance(0.4f)) continue;
            // Awning and stripes take the same measures so that the stripes lie on the cloth;
            // change both calls together.
            shapes.Awning(middle - 1.15f, middle + 1.15f, high, blindFront, drop, hem, blind);
            shapes.Stripes(middle - 1.15f, middle + 1.15f, high, blindFront, drop, hem);
        }
    }

    private void AddFlagBalconies()
    {
        const float front = 1.15f;
        float half = wall.RoomWidth * 0.44f;
        for (int storey = 1; storey < wall.Storeys; storey++)
            for (int room = 0; room < wall.Rooms; room++)
            {
                // The row runs 1, 2, 3 and starts again. With column / 2 it makes the flag colours
                // move on by one both sideways and upwards within those three storeys: column 4 on
                // storey 5 has row 2 and so index 4, before the remainder.
                int column = wall.ColumnOf(room), row = 1 + (storey - 1) % 3;
                if (column % 2 != 0) continue;
                float middle = wall.MiddleOf(room), floor = wall.FloorOf(storey) + 0.1f;
                AddFloor(middle - half, middle + half, floor, front, Paints.White);
                AddBreastwork(middle - half, middle + half, floor, 0.98f, front, Paints.Flags[(column / 2 + row) % Paints.Flags.Length]);
                // A towel hangs out to dry.
                if (house.Chance(0.2f))
                    shapes.Panel(middle - 0.7f, middle + house.Between(0, 0.8f), floor + 0.3f, floor + 1, front + 0.02f, Paints.Cream);
            }
    }

    /// <summary>A fire escape: iron landings before the last two rooms, and steep stairs between them.</summary>
    private void AddFireEscape()
    {
        const float front = 1.1f;
        // The landing is 0.8 m shorter than two rooms and ends half a metre before the corner, so
        // rooms of 3 m give 5.2 m.
        float right = wall.Frame.Length - 0.5f, left = right - 2 * wall.RoomWidth + 0.8f;
        for (int storey = 1; storey < wall.Storeys; storey++)
        {
            float floor = wall.FloorOf(storey) + 0.3f, above = wall.FloorOf(storey + 1) + 0.3f;
            AddFloor(left, right, floor, front, Paints.Iron);
            shapes.Railings(left, right, floor, front, Paints.Iron);
            // The top landing has no stairs, because there is none above it to reach.
            if (storey + 1 == wall.Storeys) continue;
            // The head ends at the underside of the next slab, and across is the width of the
            // stairs, from 0.1 to 0.6 m off the wall.
            Vector3 foot = new(left + 1, floor, 0.1f), head = new(right - 1, above - Slab, 0.1f), across = new(0, 0, 0.5f);
            shapes.Bar(foot, head, 0.07f, Paints.Iron);
            shapes.Bar(foot + across, head + across, 0.07f, Paints.Iron);
            // The steps sit at tenths of the flight without its two ends, which makes nine.
            for (float share = 0.1f; share < 1; share += 0.1f)
                shapes.Bar(Vector3.Lerp(foot, head, share), Vector3.Lerp(foot, head, share) + across, 0.06f, Paints.Iron);
        }
    }

    private void AddFloor(float left, float right, float floor, float front, PaintColour colour)
    {
        // The flag is shared through house, so it has to go off again here, or whatever is
        // modelled next would be built with it on. The height passed as floor is the top of the
        // slab, not its underside.
        house.AddsLedges = true;
        shapes.Block(left, right, floor - Slab, floor, 0, front, colour);
        house.AddsLedges = false;
    }

    /// <summary>A thin parapet round three sides.</summary>
    private void AddBreastwork(float left, float right, float floor, float height, float front, PaintColour colour)
    {
        var frame = wall.Frame;
        Vector3 up = new(0, height, 0);
        // The feet run from the wall out, along the front and back to the wall, so three sides
        // come from four points and the side along the wall stays open. Their order also sets the
        // sign of the cross product below; reversing it would swap the two faces.
        ReadOnlySpan<Vector3> feet = [frame.At(left, floor), frame.At(left, floor, front), frame.At(right, floor, front), frame.At(right, floor)];
        for (int i = 1; i < feet.Length; i++)
        {
            ReadOnlySpan<Vector3> side = [feet[i - 1], feet[i - 1] + up, feet[i] + up, feet[i]];
            var outwards = Vector3.Cross(Vector3.UnitY, feet[i] - feet[i - 1]);
            house.AddsLedges = true;
            house.Cloth.Plate(Surfaces.Paint, colour.Light, side, outwards);
            house.AddsLedges = false;
            // The same corners are laid again, facing the other way and darker, so that the thin
            // parapet can be seen from behind; only the first face is made with AddsLedges on.
            house.Cloth.Plate(Surfaces.Paint, colour.Darker(0.85f).Light, side, -outwards);
        }
    }
}
