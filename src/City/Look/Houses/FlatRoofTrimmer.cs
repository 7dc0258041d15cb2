/*
 * Furnishes a flat roof according to the style and form of the building. On ordinary roofs, the
 * places of turrets, stair towers and the sign are noted as circles in one shared list before
 * anything else; Find then tries random spots against that list and adds each one it hands out.
 * The order of calls therefore decides what gets room, and things that find none are left out.
 * Terraces round a tower are laid out at fixed steps along the walls instead, without the list.
 */
using System.Numerics;
using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>Places the equipment of a flat roof without overlaps, and leaves room to run between.</summary>
internal sealed class FlatRoofTrimmer(Trimming house)
{
    /// <summary>Distance in metres that stays free between two things.</summary>
    private const float Gangway = 1;

    private const float SquareMetresForEach = 55;
    private const int MostOfEach = 20, Attempts = 10;

    private static readonly string[] Hotels = ["Grand", "Sea View", "The Tides", "Hotel", "Lido", "Fair Winds", "Half Board"];
    private static readonly string[] Playhouses = ["Palace", "Encore", "Variety", "Pictures"];

    private readonly Building building = house.Building;
    private readonly FrontStyle style = house.Style;
    /// <summary>
    /// Circles in plan that are already occupied, with world Z as their Y. Whatever is placed
    /// without Find must be added here before the next search.
    /// </summary>
    private readonly List<(Vector2 At, float Radius)> taken = [];
    /// <summary>
    /// Things placed by Find all take their turn from this wall, so they stand parallel to it.
    /// </summary>
    private readonly WallFrame longest = house.Building.FrameOf(house.Building.LongestWall());

    public void Trim()
    {
        // The balustrade comes first and overrules the form of the building; a crown without one
        // stays bare.
        if (style.Has(Feature.Balustrade)) AddBalustrade();
        else if (building.Form is BuildingForm.Podium or BuildingForm.Shaft) AddTerraceRound();
        else if (building.Form == BuildingForm.BackHouse) Find(1.4f)?.Lantern();
        else if (building.Form != BuildingForm.Crown) Furnish();
    }

    private void Furnish()
    {
        // Towers and sign have fixed places and are not tested against the list, so they must be
        // entered before the first search. The bulky things follow while there is still space.
        TakeTowers();
        AddSign();
        Find(2.2f)?.StairHead();
        if (style.Has(Feature.Stacks) && house.Chance(0.5f)) Find(1.2f)?.Stack();
        if (style.Has(Feature.Tanks) && house.Chance(0.6f)) Find(1.5f)?.WaterTank();
        // A roof of 400 square metres gets 7 rounds. Each round tries one small thing, and mostly
        // a larger one before it.
        int count = Math.Clamp((int)(building.Outline.Size / SquareMetresForEach), 1, MostOfEach);
        for (int i = 0; i < count; i++)
        {
            if (style.Has(Feature.Terrace)) Find(1.6f)?.SunBeds();
            else if (style.Has(Feature.Vents)) Find(1.3f)?.Machine();
            else if (i % 2 == 0) Find(2)?.WashingLine();
            if (i % 3 == 0) Find(1.6f)?.Lantern();
            else if (style.Has(Feature.Terrace)) Find(1.4f)?.Planter();
            else if (i % 3 == 1) Find(0.5f)?.Cowl();
            else Find(0.4f)?.Aerial();
        }
    }

    private void TakeTowers()
    {
        if (CornerTurret.On(building) is { } turret) taken.Add((turret.Middle, CornerTurret.Radius));
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            if (ReliefModeller.StairRoomOf(wall) is not { } room) continue;
            // Half a room inwards with a radius of half a room, the circle just touches the wall
            // line.
            var stairs = wall.Frame.At(wall.MiddleOf(room), building.Top, -wall.RoomWidth / 2);
            taken.Add((new(stairs.X, stairs.Z), wall.RoomWidth / 2));
        }
    }

    /// <summary>A name or an advert above the longest front.</summary>
    private void AddSign()
    {
        const float inwards = 1.1f, widest = 10;
        WallFrame? front = null;
        // Starting from the widest sign, this takes only street walls longer than 10 m, and the
        // first of equally long ones.
        for (int i = 0; i < building.Corners.Length; i++)
            if (building.Walls[i] == WallUse.Street && building.FrameOf(i).Length > (front?.Length ?? widest)) front = building.FrameOf(i);
        if (front is not { } wall) return;
        // Leaves 2 m free at each end of a short front: 12 m of wall give a sign of 8 m.
        float width = Math.Min(widest, wall.Length - 4);
        var things = new RoofThings(house, wall.At(wall.Length / 2, building.Top, -inwards), wall.Turn);
        var (names, ink) = style.Has(Feature.Neon) ? (Playhouses, Paints.Teal) : (Hotels, Paints.Coral);
        if (style.Has(Feature.RoofName) && house.Chance(0.55f)) things.Name(new SignText(house.Pick(names), 1.9f, ink, IsNeon: true).Within(width));
        else if (style.Has(Feature.Billboards) && house.Chance(0.45f)) things.Billboard(width);
        else return;
        var middle = (wall.From + wall.To) / 2 - wall.Outwards * (inwards + 0.5f);
        // Five circles stand in for the long, thin sign. At a width of 10 m they lie 2 m apart,
        // and their radius of 1.2 m makes them overlap without gaps.
        for (int i = -2; i <= 2; i++) taken.Add((middle + wall.Along * (i * width / 5), 1.2f));
    }

    /// <summary>Furnishes the terrace around the next tier of a tower.</summary>
    private void AddTerraceRound()
    {
        const float inwards = 1.1f, step = 7;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = building.FrameOf(i);
            // A wall of 20 m gets places at 4 and 11 m; one of 8 m or less gets none.
            for (float along = 4; along < wall.Length - 4; along += step)
            {
                var things = new RoofThings(house, wall.At(along, building.Top, -inwards), wall.Turn);
                if (building.Walls[i] == WallUse.Street) things.Planter();
                else if (house.Chance(0.4f)) things.Machine();
            }
        }
    }

    private void AddBalustrade()
    {
        house.Sketch.IsSolid = true;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = building.FrameOf(i);
            Cutouts.Railing(house.Sketch, wall.At(0, building.Top), wall.At(wall.Length, building.Top), Paints.White, isStone: true);
        }
        // Only the railing is to be solid through this switch, so it goes off again before the sun
        // beds are added.
        house.Sketch.IsSolid = false;
        Find(1.4f)?.SunBeds();
    }

    /// <summary>Finds a free place for a thing of this radius.</summary>
    private RoofThings? Find(float radius)
    {
        // Spots are drawn from the box around the outline, so some fall outside the house and use
        // up an attempt. After ten misses the result is null, which callers skip with ?. and carry
        // on.
        Vector2 min = building.Corners[0], max = min;
        foreach (var corner in building.Corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        for (int attempt = 0; attempt < Attempts; attempt++)
        {
            var spot = new Vector2(house.Between(min.X, max.X), house.Between(min.Y, max.Y));
            if (!IsFree(spot, radius)) continue;
            taken.Add((spot, radius));
            return new(house, new(spot.X, building.Top, spot.Y), longest.Turn);
        }
        return null;
    }

    private bool IsFree(Vector2 spot, float radius)
    {
        // The dot product is the distance from the wall's line, negative on the inner side. A
        // thing of radius 1.6 must lie at least 2.1 m inside. Lines count beyond their walls' ends
        // too, so in an outline with a recess only the part behind all of them is used.
        for (int i = 0; i < building.Corners.Length; i++)
            if (Vector2.Dot(spot - building.Corners[i], building.FrameOf(i).Outwards) > -radius - Gangway / 2) return false;
        // Circles of 2.2 and 1.6 m need 4.8 m between their middles.
        foreach (var (at, other) in taken)
            if (Vector2.Distance(at, spot) < radius + other + Gangway) return false;
        return true;
    }
}
