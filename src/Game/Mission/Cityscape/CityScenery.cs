using System.Numerics;
using Halyard.City;
using Halyard.City.Look;
using Halyard.Engine;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Location.Placed;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>
/// Streams the city: tiles round the camera in full and all others from afar. Models are built on workers; a frame only takes over what is ready, one
/// tile at a time, the nearest first.
/// </summary>
internal sealed class CityScenery(CityContent city, TileModeller modeller, Surfaces surfaces, CityCopies copies, Model[] farPatches) : Component, IArrivingGround
{
    /// <summary>
    /// Distance to a tile at which it is shown in full, in metres. It stays so a little longer than it needs, or walking to and fro would flicker.
    /// </summary>
    private const float Near = 360, Hold = 400;

    /// <summary>Distance round the guest in which there is ground, in metres.</summary>
    private const float NearGuest = 60;

    /// <summary>
    /// Distance beyond which reflections make do with the far form of a tile, in metres, which shares its draw calls with its neighbours.
    /// </summary>
    private const float MirroredInFull = 70;

    private const int MostInWork = 3;

    /// <summary>Seconds without a new tile after which the modeller's spare memory is freed.</summary>
    private const double IdleSeconds = 10;

    /// <summary>Frames for which the far form stays, until the graphics card has got the full one.</summary>
    private const int FramesOfBoth = 15;

    private readonly Shown[] tiles = new Shown[city.Tiles.Length];
    private readonly ModelRenderer[] patches = new ModelRenderer[farPatches.Length];
    private readonly List<int> wanted = [];
    private int inWork;
    private double busyAt;

    private sealed class Shown
    {
        public SceneObject? Full;
        public ModelRenderer? Ground, Houses;
        public StreetLight[] Lights = [];
        public float Distance;
        public long FullSince;
        public Task<TileModels?>? Work;

        /// <summary>Whether its full form could not be made. It is tried again when he comes back.</summary>
        public bool HasFailed;
    }

    public Transform? Guest { get; set; }

    public bool IsComing(Vector3 place) => tiles[Tile.At(new(place.X, place.Z)).Index] is { Full: null, HasFailed: false };

    public void Fetch(Vector3 place)
    {
        var tile = Tile.At(new(place.X, place.Z));
        var shown = tiles[tile.Index];
        if (shown.Full != null || shown.HasFailed) return;
        if (shown.Work == null) ShowInFull(shown, MakeNear(tile));
        else TakeOver(shown);
    }

    protected override void OnCreate()
    {
        World.Companion<LocationGround>().Arriving = this;
        // Those that made the far patches on all cores hold a hundred megabytes, which the rest of the arrival can use.
        modeller.FreeSpareMemory();
        for (int i = 0; i < tiles.Length; i++) tiles[i] = new();
        for (int i = 0; i < patches.Length; i++)
            patches[i] = Object.AddChild(farPatches[i].Name).Add(new ModelRenderer { Model = farPatches[i], OwnsModel = true });
    }

    protected override void OnDestroy()
    {
        var ground = World.Companion<LocationGround>();
        if (ground.Arriving == this) ground.Arriving = null;
    }

    protected override void OnLateFrame()
    {
        // The loading screen's eye hangs over the middle of the city, where nobody is going.
        if (World.Picture.PlayEye?.Transform.Position is not { } eye) return;
        FindWanted(eye, Guest is { Object.IsAlive: true } ? Guest.Position : eye);
        if (wanted.Count > 0)
        {
            busyAt = Clock.UnscaledNow;
            World.Preload.Delay();
        }
        else if (World.Picture.IsCovered || Clock.UnscaledNow - busyAt > IdleSeconds)
        {
            modeller.FreeSpareMemory();
            SolidMesh.FreeSpareMemory();
        }
        BeginWork();
        // A world that is stepped must look the same at the same step, so it waits.
        bool waits = World.Scenes.WaitsForPreparation;
        while (TakeOverNearest(waits) && waits) BeginWork();
        HideFarForms(waits ? 0 : FramesOfBoth);
    }

    private void HideFarForms(int framesOfBoth)
    {
        foreach (var patch in patches) patch.HiddenCells = patch.HiddenCellsInMirrors = 0;
        for (int i = 0; i < tiles.Length; i++)
        {
            var tile = tiles[i];
            if (tile.Full == null) continue;
            bool isMirrored = tile.Ground!.IsMirrored = tile.Distance < MirroredInFull;
            tile.Houses?.IsMirrored = isMirrored;
            if (Clock.Frame - tile.FullSince < framesOfBoth) continue;
            var (patch, cell) = (patches[Tile.Of(i).Patch], 1ul << Tile.Of(i).CellInPatch);
            patch.HiddenCells |= cell;
            if (isMirrored) patch.HiddenCellsInMirrors |= cell;
        }
    }

    private void FindWanted(Vector3 eye, Vector3 guest)
    {
        wanted.Clear();
        for (int i = 0; i < tiles.Length; i++)
        {
            var tile = tiles[i];
            float toGuest = Tile.Of(i).DistanceTo(new(guest.X, guest.Z));
            // He can't stand without his, so they come first.
            float distance = tile.Distance = toGuest < NearGuest ? toGuest - NearGuest : Tile.Of(i).DistanceTo(new(eye.X, eye.Z));
            if (distance > Hold) tile.HasFailed = false;
            if (tile.Full == null && distance < Near && !tile.HasFailed) wanted.Add(i);
            else if (tile.Full != null && distance > Hold) LeaveOut(tile);
            else if (tile.Full == null && tile.Work is { IsCompleted: true })
            {
                // The eye has left before it was ready; others need the place.
                tile.Work = null;
                inWork--;
            }
        }
        for (int i = 1; i < wanted.Count; i++)
            for (int k = i; k > 0 && tiles[wanted[k]].Distance < tiles[wanted[k - 1]].Distance; k--)
                (wanted[k], wanted[k - 1]) = (wanted[k - 1], wanted[k]);
    }

    private void BeginWork()
    {
        foreach (int index in wanted)
        {
            if (inWork >= MostInWork) return;
            if (tiles[index].Work == null) Begin(index);
        }
    }

    private void Begin(int index)
    {
        tiles[index].Work = World.Failures.Work<TileModels?>(() => Make(Tile.Of(index)), null, () => $"Tile {index} of the city can't be built.");
        inWork++;
    }

    private TileModels Make(Tile tile)
    {
        var models = MakeNear(tile);
        // In play the next tile uses it again, and is ready sooner. Behind the loading screen memory is scarcer: each builder would grow to the largest tile of all.
        if (World.Picture.IsCovered) modeller.FreeSpareMemory();
        // A world that is stepped only completes those that somebody comes near.
        if (World.Scenes.WaitsForPreparation) return models;
        foreach (var model in (ReadOnlySpan<Model>)[models.Ground, models.Houses, models.Cloth]) model.Pack();
        foreach (var solid in (ReadOnlySpan<SolidMesh?>)[models.SolidGround, models.SolidHouses, models.SolidCloth, models.Ledges, models.Furniture, models.Posts])
            solid?.Complete();
        return models;
    }

    private TileModels MakeNear(Tile tile)
        => World.Scenes.WaitsForPreparation
            ? SharedScenery.Of(city).Near(tile, modeller, surfaces, copies.Prepare(city.Tiles[tile.Index]))
            : modeller.MakeNear(tile);

    private bool TakeOverNearest(bool waits)
    {
        for (int i = 0; i < wanted.Count; i++)
        {
            var tile = tiles[wanted[i]];
            if (tile.Work == null || !waits && !tile.Work.IsCompleted) continue;
            TakeOver(tile);
            wanted.RemoveAt(i);
            return true;
        }
        return false;
    }

    private void TakeOver(Shown tile)
    {
        var models = tile.Work!.GetAwaiter().GetResult();
        tile.Work = null;
        inWork--;
        tile.HasFailed = models == null;
        if (models != null) ShowInFull(tile, models);
    }

    private void ShowInFull(Shown tile, TileModels models)
    {
        // Stepped worlds share theirs.
        bool isOwn = !World.Scenes.WaitsForPreparation;
        tile.Full = Object.AddChild(models.Ground.Name);
        // Vehicles may appear on the ground but not in a house.
        tile.Full.Layer = World.Layers[MissionLayers.Terrain];
        tile.Ground = tile.Full.Add(new ModelRenderer { Model = models.Ground, OwnsModel = true, CastsShadow = false, IsGround = true });
        if (models.SolidGround != null) tile.Full.Add(new GroundCollider { Mesh = models.SolidGround, OwnsMesh = isOwn });
        var houses = tile.Full.AddChild(models.Houses.Name);
        houses.Layer = World.Layers[MissionLayers.Default];
        if (models.Houses.Bounds.Size.Y > 0) tile.Houses = houses.Add(new ModelRenderer { Model = models.Houses, OwnsModel = true });
        if (models.SolidHouses != null) houses.Add(new MeshCollider { Mesh = models.SolidHouses, OwnsMesh = isOwn });
        if (models.Cloth.Bounds.Size.Y > 0) HangCloth(tile.Full, models, isOwn);
        if (models.Ledges != null)
        {
            var ledges = tile.Full.AddChild("ledges");
            ledges.Layer = World.Layers[MissionLayers.Ledge];
            ledges.Add(new MeshCollider { Mesh = models.Ledges, OwnsMesh = isOwn });
        }
        if (models.Furniture != null)
        {
            var furniture = tile.Full.AddChild("furniture");
            furniture.Layer = World.Layers[MissionLayers.Furniture];
            furniture.Add(new MeshCollider { Mesh = models.Furniture, OwnsMesh = isOwn });
        }
        if (models.Posts != null)
        {
            var posts = tile.Full.AddChild("posts");
            posts.Layer = World.Layers[MissionLayers.Thin];
            posts.Add(new MeshCollider { Mesh = models.Posts, OwnsMesh = isOwn });
        }
        tile.Full.Add(new WallRelief { Protrusions = models.Protrusions });
        copies.Add(tile.Full, models.Things);
        tile.Lights = models.Things.Lights;
        tile.FullSince = Clock.Frame;
    }

    /// <summary>Adds what hangs or juts out from the houses. It neither stops the camera nor hides the hero from it.</summary>
    private void HangCloth(SceneObject tile, TileModels models, bool isOwn)
    {
        var cloth = tile.AddChild(models.Cloth.Name);
        cloth.Layer = World.Layers[MissionLayers.Thin];
        cloth.Add(new ModelRenderer { Model = models.Cloth, OwnsModel = true, GivesWay = true, IsCloth = true, IsMirrored = false });
        if (models.SolidCloth != null) cloth.Add(new MeshCollider { Mesh = models.SolidCloth, OwnsMesh = isOwn });
    }

    private void LeaveOut(Shown tile)
    {
        copies.Lights.RemoveLamps(tile.Lights);
        tile.Full!.Destroy();
        (tile.Full, tile.Ground, tile.Houses) = (null, null, null);
    }
}
