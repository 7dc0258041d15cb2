using System.Collections;
using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Input;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Scripting;

/// <summary>
/// Provides play scripts with "go", "fetch", "aim" and "cheat spawn" while a mission runs. Subjects take part by having a bean that implements
/// <see cref="ISpawnKind"/>, <see cref="IScriptTargets"/> or <see cref="IScriptPilot"/>.
/// </summary>
[Singleton]
public sealed class ScriptHands : Component, IPostResolved
{
    /// <summary>Turning speed of the view, that of a quick hand.</summary>
    private const float DegreesPerSecond = 540;

    /// <summary>Metres above and below the hero in which the ground for a spawned thing is looked for.</summary>
    private const float Above = 3, Below = 30, HighestHill = 40;

    [Inject] private BindoraContext context = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaysUp waysUp = null!;
    private ScriptAction[] actions = [];
    private (string Key, ISpawned Thing)? last;
    private MapPlacesHelper? map;
    private bool isStickPushed;

    /// <summary>Buttons and sticks that are down in place of keys.</summary>
    private readonly Dictionary<Button, (Chord? Chord, Axis Axis, float Way)> onGamepad = [];

    public Vector3 HeroPlace => playerManager.GetPlayerPosition();

    private (string Key, ISpawned Thing)? Spawned => last is { Thing.IsGone: false } ? last : last = null;

    public void PostResolved()
    {
        actions = [new GoAction(this), new FetchAction(this), new AimAction(this, cameraManager)];
        foreach (var action in actions) World.Actions.Add(action);
    }

    public void Spawn(string key, float metresAhead)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, currentActorProcessor.GetPlayerRotation()).Flat().Unit();
        Vector3 chest = Vector3.UnitY * 1.5f, place;
        Hit ground;
        do
        {
            place = HeroPlace + ahead * metresAhead;
            ground = FindGround(Above);
            // Ahead may be a hill that is higher than he is.
            if (!ground.Found) ground = FindGround(HighestHill);
            metresAhead -= 0.5f;
        }
        // Behind the wall of a room there is nothing to stand on.
        while (metresAhead > 0 && IsBehindWall());
        foreach (var kind in context.GetBeans<ISpawnKind>())
        {
            if (kind.TrySpawn(key, ground.Found ? ground.Point : place, Rotations.Look(ahead)) is not { } thing) continue;
            last = (key, thing);
            return;
        }
        throw new CommandException($"Nobody knows how to spawn \"{key}\".");

        bool IsBehindWall() => (!ground.Found || World.Physics.Touches(Probe.Sphere(ground.Point + chest, 0.3f), MissionLayers.Ground(World.Layers)))
            && World.Physics.IsBlocked(HeroPlace + chest, place + chest, MissionLayers.Cover(World.Layers));

        Hit FindGround(float above) => World.Physics.Ray(place + Vector3.UnitY * above, -Vector3.UnitY, above + Below, MissionLayers.Ground(World.Layers));
    }

    public JsonObject? TellSpawned() => Spawned is not var (key, thing) ? null : new()
    {
        ["key"] = key,
        ["health"] = Report.Round(thing.Health, 1),
        ["distance"] = Report.Round((thing.Centre - HeroPlace).Flat().Length()),
        ["position"] = Report.Of(thing.Centre),
        ["state"] = thing.State,
    };

    /// <summary>Follows what has this name, and keeps to its last place once it is gone. Throws if there is none now.</summary>
    public Func<Vector3> Follow(string name)
    {
        var place = Find(name) ?? throw new CommandException($"There is no \"{name}\" here.");
        return () => place = Find(name) ?? place;
    }

    /// <summary>Presses a key or lets it go. While the gamepad is the device in use, that is the button or stick that does the same.</summary>
    public void Press(Button key, bool isDown)
    {
        var input = World.Input;
        if (onGamepad.TryGetValue(key, out var twin))
        {
            if (isDown) return;
            onGamepad.Remove(key);
        }
        else if (isDown && input.LastDevice == Device.Gamepad && !key.IsPad()) onGamepad[key] = twin = FindOnGamepad(key);
        else
        {
            input.Press(key, isDown);
            return;
        }

        if (twin.Chord == null) input.Set(twin.Axis, isDown ? twin.Way : 0);
        else foreach (var button in twin.Chord.Held.Append(twin.Chord.Last)) input.Press(button, isDown);
    }

    /// <summary>Moves the mouse or the right stick for one frame so that a direction of view turns toward another.</summary>
    /// <returns>Degrees to the right and up that lay between them.</returns>
    public Vector2 TurnView(Vector3 from, Vector3 to)
    {
        var gap = new Vector2(Numbers.TurnBetween(from.Yaw(), to.Yaw()), to.Pitch() - from.Pitch());
        // Half of it, so that the view settles whatever the mouse's sensitivity is.
        float most = DegreesPerSecond * Clock.UnscaledDelta;
        var turn = Vector2.Clamp(gap / 2, new(-most), new(most));
        if (World.Input.LastDevice != Device.Gamepad) World.Input.TurnView(turn);
        else PushStick(StandaloneInputsManager.StickFor(turn, Clock.UnscaledDelta));
        return gap;
    }

    /// <param name="reach">Metres within which somebody on foot is there.</param>
    internal IEnumerable Steer(Func<Vector3> goal, Haste haste = Haste.None, float reach = Walker.AtGoal)
        => context.GetBeans<IScriptPilot>().FirstOrDefault(pilot => pilot.CanSteer)?.Steer(goal, haste)
            ?? (currentActorProcessor.IsCurrentActorHasVehicle() ? throw new CommandException("Nobody knows how to steer this vehicle.")
                : new Walker(this, cameraManager, playerManager, new(waysUp)).Walk(goal, reach));

    /// <summary>Releases the stick after one frame: like a movement of the mouse, a push lasts no longer.</summary>
    protected override void OnLateFrame()
    {
        if (isStickPushed) PushStick(Vector2.Zero);
    }

    protected override void OnDestroy()
    {
        foreach (var action in actions) World.Actions.Remove(action);
    }

    private void PushStick(Vector2 push)
    {
        World.Input.Set(Axis.PadRightX, push.X);
        World.Input.Set(Axis.PadRightY, push.Y);
        isStickPushed = push != Vector2.Zero;
    }

    private (Chord? Chord, Axis Axis, float Way) FindOnGamepad(Button key)
    {
        var (all, situation) = (World.Input.Bindings.All, World.Input.Situation);
        foreach (var binding in all.Where(binding => binding.Situation == situation).Concat(all.Where(binding => binding.Situation == "")))
        {
            bool isMinus = Array.Exists(binding.Minus, IsKey);
            if (!isMinus && !Array.Exists(binding.Plus, IsKey)) continue;
            if (Array.Find(isMinus ? binding.Minus : binding.Plus, chord => chord.Last.IsPad()) is { } chord) return (chord, default, 0);
            if (binding.Axes is [var axis, ..]) return (null, axis, isMinus ? -1 : 1);
        }
        throw new CommandException($"The gamepad has nothing for the key {key}.");

        bool IsKey(Chord chord) => chord.Last == key && chord.Held.Count == 0;
    }

    internal Vector3? Find(string name)
    {
        if (name == "spawned") return Spawned?.Thing.Centre;
        if (map is not { Object.IsAlive: true }) map = World.Scenes.FindComponent<MapPlacesHelper>();
        var places = map?.Places ?? [];
        return context.GetBeans<IScriptTargets>().Select(targets => targets.Find(name))
            .Concat(places.Where(place => place.Name == name).Select(place => (Vector3?)place.PlacePoint.Position))
            .Where(place => place != null).MinBy(place => Vector3.DistanceSquared(place!.Value, HeroPlace));
    }
}
