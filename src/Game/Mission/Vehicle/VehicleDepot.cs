using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Location.Sounds;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// Creates vehicles and their scene objects. It tracks all that are shown, whoever owns them, and updates what they share: shadows, engines,
/// sirens and fires.
/// </summary>
[Singleton]
public sealed class VehicleDepot : Component, ISoundBehaviourHolder, IFlungVehicles, IPostResolved
{
    /// <summary>Distance from the camera in which vehicles have soft shadows, in metres. There are only so many, and people need theirs.</summary>
    private const float ShadowReach = 30;

    /// <summary>Volume of the siren of the hero's own car: it wails right above him, over his engine.</summary>
    private const float OwnSiren = 1.05f;

    /// <summary>Volume of the siren of a car that stays close behind him: shots and his own engine are heard over it.</summary>
    private const float LastingSiren = 0.75f;

    private readonly Dictionary<(VehicleInfo Info, bool IsWreck), Template> models = [];
    private readonly List<VehicleContainer> shown = [];
    private readonly List<Vector3> sirens = [], leftSirens = [], fires = [];
    private readonly SoundPlaces[] soundPlaces;

    [Inject] private BindoraContext context = null!;
    [Inject] private IVehicleFamily[] families = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;

    public VehicleDepot() => soundPlaces =
    [
        new(VehicleSounds.CopSiren, SoundBehaviourType.Closest, sirens, OwnSiren, LastingSiren),
        new(VehicleSounds.LeftSiren, SoundBehaviourType.Closest, leftSirens),
        new(VehicleSounds.Fire, SoundBehaviourType.Closest, fires),
    ];

    /// <summary>All vehicles and wrecks in the scene. PERF: a span, or whoever looks through them in each frame makes an enumerator.</summary>
    public ReadOnlySpan<VehicleContainer> Shown => CollectionsMarshal.AsSpan(shown);

    public IDatabaseManager Database => databaseManager;
    public ISoundManager Sounds => soundManager;
    public IVFXManager Effects => vfxManager;
    public IUniversalDialer Dialer => universalDialer;

    internal BindoraContext Context => context;
    internal VehicleStatusEffects StatusEffects { get; private set; } = null!;

    public void PostResolved()
    {
        StatusEffects = new(vfxManager, soundManager, Clock);
        var built = databaseManager.GetAllInfoByType<VehicleInfo>().Where(CanMake).ToArray();
        World.Preload.Models([.. built.SelectMany(info => new[] { info.Model, info.DestroyedModel }).Distinct()]);
        World.Preload.Machines([.. built.SelectMany(info => info.GetAnimators()).Distinct()]);
        Rotors.Preload(World);
    }

    /// <summary>Whether it can make a vehicle of a record. It can't where that has no model or no family yet.</summary>
    public bool CanMake(VehicleInfo info) => FindFamily(info) != null;

    public IVehicleFamily FamilyOf(VehicleInfo info)
        => FindFamily(info) ?? throw new ArgumentException($"Nobody can build \"{info}\".", nameof(info));

    /// <summary>
    /// Has models of a vehicle made ahead of which the streets will show so many at once, and one of its wreck, which would else be built in the frame of a blast.
    /// </summary>
    public void Expect(VehicleInfo info, int count)
    {
        if (!CanMake(info)) return;
        poolManager.Expect(ModelOf(info, isWreck: false), count);
        poolManager.Expect(ModelOf(info, isWreck: true), 1);
    }

    /// <summary>Makes a new vehicle in full health, which nobody holds yet.</summary>
    /// <param name="palette">Else one of the record's paints.</param>
    public VehicleStatus Create(VehicleInfo info, Vector3 position, Quaternion rotation, VehiclePalette? palette = null)
    {
        var status = FamilyOf(info).NewStatus(generatorID.GetUniqueID(), info);
        (status.CurrentHealth, status.Home, status.LastWorldPosition, status.LastWorldRotation) = (status.MaxHealth, position, position, rotation);
        status.CurrentVehiclePalette = palette ?? DrawPalette(info);
        return status;
    }

    /// <summary>Draws one of the record's paints.</summary>
    public VehiclePalette DrawPalette(VehicleInfo info)
        => info.VehicleColors.Length > 0 ? databaseManager.GetInfo(World.Random.Pick(info.VehicleColors)).Palette : default;

    /// <summary>Makes a vehicle with people in its seats, the driver first. On a two-wheeler nobody but him has room.</summary>
    /// <param name="first">The seat of the first of them.</param>
    public VehicleStatus CreateManned(VehicleInfo info, Vector3 position, Quaternion rotation, ReadOnlySpan<Key<NPCInfo>> crew,
        VehiclePalette? palette = null, SitPosition first = SitPosition.Driver)
    {
        var status = Create(info, position, rotation, palette);
        Man(status, crew, first);
        return status;
    }

    /// <summary>Puts people into the seats of a vehicle that nobody holds right now.</summary>
    public void Man(VehicleStatus status, ReadOnlySpan<Key<NPCInfo>> crew, SitPosition first = SitPosition.Driver)
    {
        for (int i = 0; i < Math.Min(crew.Length, (status.Info.Kind.IsRidden ? 1 : SeatCollection<NPCStatus>.Seats) - (int)first); i++)
            status.NPCs.Add(first + i, npcManager.CreateStatus(crew[i].Name));
    }

    /// <summary>Leaves a vehicle to the holder of its kind.</summary>
    public void Park(VehicleStatus status)
        => (status.Info.Kind.IsCarLike ? trafficManager : (IVehicleManager)specialVehicleManager).AddVehicleControl(status);

    public bool IsFlung(int id) => Find(id)?.Status.IsFlung(Clock.Now) == true;

    public VehicleContainer? Find(int id)
    {
        foreach (var vehicle in shown)
            if (vehicle.ID == id) return vehicle;
        return null;
    }

    public IReadOnlyList<SoundPlaces> GetInfoForSoundBehaviours()
    {
        sirens.Clear();
        leftSirens.Clear();
        fires.Clear();
        foreach (var vehicle in shown)
        {
            if (vehicle.HasSirenOn) sirens.Add(vehicle.Transform.Position);
            else if (vehicle.IsLeftOnCall) leftSirens.Add(vehicle.Transform.Position);
            if (vehicle is { IsAblaze: true, Info.Kind.IsAtHomeUnderWater: false }) fires.Add(vehicle.Transform.Position);
        }
        return soundPlaces;
    }

    internal VehiclePresenter Lend(VehicleContainer to, Template presenterTemplate, bool isWreck)
    {
        var status = to.Status;
        var presenter = poolManager.GetFromPool<VehiclePresenter>(presenterTemplate, status.LastWorldPosition, status.LastWorldRotation);
        presenter.Setup(this, poolManager.GetFromPool<VehicleModelHelper>(ModelOf(status.Info, isWreck)), status);
        shown.Add(to);
        return presenter;
    }

    internal void TakeBack(VehicleContainer from)
    {
        shown.Remove(from);
        StatusEffects.PutOut(from.ID);
        poolManager.ReturnToPool(from.Presenter.Release());
        poolManager.ReturnToPool(from.Presenter);
    }

    protected override void OnCreate() => Object.AddChild("Light glows").Add(new LightGlows(this));

    protected override void OnLateFrame()
    {
        var eye = cameraManager.GetGameCameraPosition();
        foreach (var vehicle in shown)
        {
            (vehicle.Status as CarStatus)?.CarSoundController?.Update(Clock.Delta);
            vehicle.ProcessEngineSound();
            vehicle.Crew?.Process(Clock.Delta);
            if (Vector3.DistanceSquared(vehicle.Transform.Position, eye) < ShadowReach * ShadowReach)
                fakeShadowManager.DrawShadow(vehicle.ID, new(vehicle.Transform), vehicle.Model.ShadowSettings);
        }
    }

    private IVehicleFamily? FindFamily(VehicleInfo info)
    {
        foreach (var family in families)
            if (family.Serves(info)) return family;
        return null;
    }

    private Template ModelOf(VehicleInfo info, bool isWreck)
    {
        if (!models.TryGetValue((info, isWreck), out var template)) models.Add((info, isWreck), template = NewModel(info, isWreck));
        return template;
    }

    private Template NewModel(VehicleInfo info, bool isWreck) => new(isWreck ? $"{info} wreck" : $"{info} model", model =>
    {
        model.Layer = World.Layers[MissionLayers.Vehicle];
        if (isWreck) WreckModels.Build(model, info);
        else FamilyOf(info).BuildModel(model, info);
    });
}
