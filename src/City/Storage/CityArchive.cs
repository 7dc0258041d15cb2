/*
 * Turns a finished city into a binary stream and back, with one set of Pass methods for both
 * directions. Write hands Pass the city and Read hands it null. The methods below copy fields into
 * locals, or placeholders where there is no object, run them by reference through the Archive, and
 * return the object or one made of what was read. The stream has no names or tags, only values,
 * lengths and counts, so the order of the archive calls is the format. CityStore wraps this with a
 * file name that depends on the plan and a checksum at the end.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.City.Streets;

namespace Halyard.City.Storage;

/// <summary>Serialises a finished city. The plan itself is not stored: whoever reads the file has it.</summary>
internal static class CityArchive
{
    /// <summary>
    /// The stream stays open and stands behind the last byte, which CityStore relies on to append
    /// its checksum.
    /// </summary>
    public static void Write(CityContent city, Stream stream) => Pass(Archive.Into(stream), city.Plan, city);

    /// <summary>
    /// Starts at the stream's current position and leaves what follows the city unread, such as the
    /// checksum.
    /// </summary>
    public static CityContent Read(CityPlan plan, Stream stream) => Pass(Archive.From(stream), plan, null);

    private static CityContent Pass(Archive archive, CityPlan plan, CityContent? city)
    {
        var ground = PassGround(archive, city?.Ground);
        TileContent[] tiles = city?.Tiles ?? [];
        // While writing, Each puts what PassTile returns back into the city's own array. So a Pass
        // method must return the same element, or an equal one.
        archive.Each(ref tiles, PassTile);
        Landmark[] landmarks = city?.Landmarks ?? [];
        // Each passes on only the archive and the element, so the lambda captures the plan, which
        // a landmark needs when it is read.
        archive.Each(ref landmarks, (_, landmark) => PassLandmark(archive, plan, landmark));
        RoadDeck[] decks = city?.Decks ?? [];
        archive.Each(ref decks, PassDeck);
        WaterSheet[] water = city?.Water ?? [];
        archive.Each(ref water, PassWater);
        Signal[] signals = city?.Signals ?? [];
        // Values copies the array as one block of memory, which compiles only while Signal holds
        // no references. Types with strings or arrays in them go through Each.
        archive.Values(ref signals);
        // Declarators run from left to right, so the cars' map comes before the people's in the
        // stream.
        RoadMap cars = PassRoads(archive, city?.Cars), people = PassRoads(archive, city?.People);
        float[] roofs = city?.Roofs.Values ?? [];
        archive.Values(ref roofs);
        return city ?? new(plan, ground, tiles, landmarks, decks, water, signals, cars, people) { Roofs = new(roofs) };
    }

    private static Ground PassGround(Archive archive, Ground? ground)
    {
        float[] heights = ground?.Heights.Values ?? [], floors = ground?.Floors.Values ?? [];
        bool[] isWet = ground?.WetCells ?? [], isDug = ground?.DugCells ?? [];
        archive.Values(ref heights);
        archive.Values(ref floors);
        archive.Values(ref isWet);
        archive.Values(ref isDug);
        return ground ?? new(new(heights), new(floors), isWet, isDug);
    }

    /// <summary>
    /// While reading, Each hands over the empty slots of a new array, so the tile is null here and
    /// the last line builds it from the filled locals.
    /// </summary>
    private static TileContent PassTile(Archive archive, TileContent? tile)
    {
        GroundPatch[] patches = tile?.Ground.Patches ?? [];
        Kerb[] kerbs = tile?.Ground.Kerbs ?? [];
        QuayWall[] quays = tile?.Ground.Quays ?? [];
        Building[] buildings = tile?.Buildings ?? [];
        Thing[] things = tile?.Things ?? [];
        RoadMark[] marks = tile?.Marks ?? [];
        WheelTrack[] tracks = tile?.Tracks ?? [];
        archive.Each(ref patches, PassPatch);
        archive.Values(ref kerbs);
        archive.Values(ref quays);
        archive.Each(ref buildings, PassBuilding);
        archive.Each(ref things, PassThing);
        archive.Values(ref marks);
        archive.Values(ref tracks);
        return tile ?? new(new(patches, kerbs, quays), buildings, things, marks, tracks);
    }

    private static GroundPatch PassPatch(Archive archive, GroundPatch? patch)
    {
        string surface = patch?.Surface ?? "";
        // Fixed-size fields go as the raw memory of one tuple. A member added, removed or of
        // another type changes the bytes, for reading and writing alike.
        var look = (Tint: patch?.Tint ?? default, Lift: patch?.Lift ?? 0, IsFloor: patch?.IsFloor ?? false, Use: patch?.Use ?? default);
        Vector2[] points = patch?.Points ?? [];
        int[] triangles = patch?.Triangles ?? [];
        bool[] isBare = patch?.IsBare ?? [];
        archive.Text(ref surface);
        archive.Value(ref look);
        archive.Values(ref points);
        archive.Values(ref triangles);
        archive.Values(ref isBare);
        return patch ?? new(surface, look.Tint, look.Lift, look.IsFloor, look.Use, points, triangles, isBare);
    }

    private static Building PassBuilding(Archive archive, Building? house)
    {
        Vector2[] corners = house?.Corners ?? [];
        var heights = (Bottom: house?.Bottom ?? 0, Floor: house?.Floor ?? 0, Top: house?.Top ?? 0, Roof: house?.RoofHeight ?? 0);
        var (form, hasShops, wall, tint) = (house?.Form ?? default, house?.HasShops ?? false, house?.Wall ?? default, house?.Tint ?? default);
        string facade = house?.Facade ?? "";
        WallUse[] walls = house?.Walls ?? [];
        bool[] gables = house?.Gables ?? [];
        float[] pavement = house?.Pavement ?? [], neighbours = house?.Neighbours ?? [];
        archive.Values(ref corners);
        archive.Value(ref heights);
        archive.Value(ref form);
        archive.Value(ref hasShops);
        archive.Value(ref wall);
        archive.Value(ref tint);
        archive.Text(ref facade);
        archive.Values(ref walls);
        archive.Values(ref gables);
        archive.Values(ref pavement);
        archive.Values(ref neighbours);
        // The order of these arguments is free, because only the archive calls above decide the
        // layout. Pavement and neighbours are no constructor arguments and are set afterwards.
        return house ?? new(corners, form, heights.Bottom, heights.Floor, heights.Top, heights.Roof, facade, wall, tint, walls, gables, hasShops)
        {
            Pavement = pavement,
            Neighbours = neighbours,
        };
    }

    /// <summary>
    /// A Thing is a value and can't be null to show the direction, so it is rebuilt both ways.
    /// While reading it arrives as default, whose Kind is null.
    /// </summary>
    private static Thing PassThing(Archive archive, Thing thing)
    {
        var (kind, place) = (thing.Kind ?? "", (thing.At, thing.Turn, thing.Size, thing.Stretch, thing.Lift));
        archive.Text(ref kind);
        archive.Value(ref place);
        return new(kind, place.At, place.Turn, place.Size, place.Stretch, place.Lift);
    }

    private static Landmark PassLandmark(Archive archive, CityPlan plan, Landmark? landmark)
    {
        string name = landmark?.Plan.Name ?? "";
        var (at, ground) = (landmark?.Plan.At ?? default, landmark?.Ground ?? 0);
        archive.Text(ref name);
        archive.Value(ref at);
        archive.Value(ref ground);
        // Only name, position and ground height are stored; the rest comes from the plan's first
        // site of that name. The stored position replaces the site's own, so the landmark stands
        // where the builder put it. The plan must have such a site.
        return landmark ?? new(Array.Find(plan.Sites, site => site.Name == name)! with { At = at }, ground);
    }

    private static RoadDeck PassDeck(Archive archive, RoadDeck? deck)
    {
        var (kind, name) = (deck?.Kind ?? "", deck?.Name ?? "");
        var (style, half, pavement, isTunnel) = (deck?.Style ?? default, deck?.HalfWidth ?? 0, deck?.Pavement ?? 0, deck?.IsTunnel ?? false);
        Vector3[] line = deck?.Line ?? [], aside = deck?.Aside ?? [];
        float[] floor = deck?.Floor ?? [], land = deck?.Land ?? [];
        archive.Text(ref kind);
        archive.Text(ref name);
        archive.Value(ref style);
        archive.Value(ref half);
        archive.Value(ref pavement);
        archive.Value(ref isTunnel);
        archive.Values(ref line);
        archive.Values(ref aside);
        archive.Values(ref floor);
        archive.Values(ref land);
        return deck ?? new(kind, name, style, half, pavement, isTunnel, line, aside, floor, land);
    }

    private static WaterSheet PassWater(Archive archive, WaterSheet sheet)
    {
        float height = sheet.Height;
        Vector2[] points = sheet.Mesh?.Points ?? [];
        int[] triangles = sheet.Mesh?.Triangles ?? [];
        archive.Value(ref height);
        archive.Values(ref points);
        archive.Values(ref triangles);
        return new(height, new(points, triangles));
    }

    private static RoadMap PassRoads(Archive archive, RoadMap? roads)
    {
        // The map is copied point by point through its indexer. The order must stay, since points
        // refer to others by index. A map without points takes just the four bytes of its count.
        RoadPoint[] points = roads == null ? [] : [.. Enumerable.Range(0, roads.Count).Select(i => roads[i])];
        archive.Each(ref points, PassRoadPoint);
        return roads ?? new(points);
    }

    private static RoadPoint PassRoadPoint(Archive archive, RoadPoint? point)
    {
        var (at, rotation, speed) = (point?.Point ?? default, point?.Rotation ?? default, point?.SpeedLimit ?? 0);
        var (isSpawner, isParking, isGuard) = (point?.Spawner ?? false, point?.Parking ?? false, point?.IsGuard ?? false);
        var (isCrossing, priority, within) = (point?.IsCrossing ?? false, point?.Priority ?? default, point?.PriorityDistance ?? 0);
        int[] links = point?.LinkedPointIndexes ?? [];
        // The spread makes a new array, so that what Each writes back lands in this copy and not
        // in the point's own collection.
        string[] people = [.. point?.NPCsTypes ?? []];
        archive.Value(ref at);
        archive.Value(ref rotation);
        archive.Value(ref speed);
        archive.Value(ref isSpawner);
        archive.Value(ref isParking);
        archive.Value(ref isGuard);
        archive.Value(ref isCrossing);
        archive.Value(ref priority);
        archive.Value(ref within);
        archive.Values(ref links);
        archive.Each(ref people, PassName);
        return point ?? new()
        {
            Spawner = isSpawner, Parking = isParking, Point = at, Rotation = rotation, SpeedLimit = speed, IsGuard = isGuard, NPCsTypes = people,
            IsCrossing = isCrossing, Priority = priority, PriorityDistance = within, LinkedPointIndexes = links,
        };
    }

    /// <summary>
    /// Strings aren't unmanaged and need a call each: two names are stored as the count 2 and then
    /// two strings, each with its length before it. The text is returned because, while reading, it
    /// has to fill an empty slot.
    /// </summary>
    private static string PassName(Archive archive, string? name)
    {
        string text = name ?? "";
        archive.Text(ref text);
        return text;
    }
}
