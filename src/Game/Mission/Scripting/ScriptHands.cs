using System.Collections;
using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Scripting;

/// <summary>
/// Gives play scripts "go", "aim" and "cheat spawn" while a mission runs. Subjects take part by having a bean that implements
/// <see cref="ISpawnKind"/>, <see cref="IScriptTargets"/> or <see cref="IScriptPilot"/>.
/// </summary>
[Singleton]
public sealed class ScriptHands : Component, IPostResolved
{
    /// <summary>As fast as a quick hand turns the view.</summary>
    private const float DegreesPerSecond = 540;

    /// <summary>Metres above and below the hero in which the ground for a spawned thing is looked for.</summary>
    private const float Above = 3, Below = 30;

    [Inject] private BindoraContext context = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private ScriptAction[] actions = [];
    private (string Key, ISpawned Thing)? last;

    public Vector3 HeroPlace => playerManager.GetPlayerPosition();

    private (string Key, ISpawned Thing)? Spawned => last is { Thing.IsGone: false } ? last : last = null;

    public void PostResolved()
    {
        actions = [new GoAction(this), new AimAction(this, cameraManager)];
        foreach (var action in actions) World.Actions.Add(action);
    }

    public void Spawn(string key, float metresAhead)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, currentActorProcessor.GetPlayerRotation()).Flat().Unit();
        var place = HeroPlace + ahead * metresAhead;
        var ground = World.Physics.Ray(place + Vector3.UnitY * Above, -Vector3.UnitY, Above + Below, MissionLayers.Ground(World.Layers));
        foreach (var kind in context.GetBeans<ISpawnKind>())
        {
            if (kind.TrySpawn(key, ground.Found ? ground.Point : place, Rotations.Look(ahead)) is not { } thing) continue;
            last = (key, thing);
            return;
        }
        throw new CommandException($"Nobody knows how to spawn \"{key}\".");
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

    /// <summary>Moves the mouse for one frame so that a direction of view turns toward another.</summary>
    /// <returns>Degrees to the right and up that lay between them.</returns>
    public Vector2 TurnView(Vector3 from, Vector3 to)
    {
        var gap = new Vector2(float.Ieee754Remainder(Yaw(to) - Yaw(from), 360), Pitch(to) - Pitch(from));
        // Half of it, so that the view settles whatever the mouse's sensitivity is.
        float most = DegreesPerSecond * Clock.UnscaledDelta;
        World.Input.TurnView(Vector2.Clamp(gap / 2, new(-most), new(most)));
        return gap;

        static float Yaw(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        static float Pitch(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, way.Flat().Length()));
    }

    internal IEnumerable Steer(Func<Vector3> goal)
        => context.GetBeans<IScriptPilot>().FirstOrDefault(pilot => pilot.CanSteer)?.Steer(goal)
            ?? (currentActorProcessor.IsCurrentActorHasVehicle() ? throw new CommandException("Nobody knows how to steer this vehicle.")
                : new Walker(this, cameraManager, playerManager).Walk(goal));

    protected override void OnDestroy()
    {
        foreach (var action in actions) World.Actions.Remove(action);
    }

    private Vector3? Find(string name)
    {
        if (name == "spawned") return Spawned?.Thing.Centre;
        var places = World.Scenes.FindComponent<MapPlacesHelper>()?.Places ?? [];
        return context.GetBeans<IScriptTargets>().Select(targets => targets.Find(name))
            .Concat(places.Where(place => place.Name == name).Select(place => (Vector3?)place.PlacePoint.Position))
            .Where(place => place != null).MinBy(place => Vector3.DistanceSquared(place!.Value, HeroPlace));
    }
}
