using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>A prop of a street scene.</summary>
/// <param name="At">Seen from the middle of the stage.</param>
/// <param name="Turn">Degrees.</param>
/// <param name="Size">Of its model.</param>
public readonly record struct SceneProp(Key<PDOInfo> Kind, Vector3 At, float Turn, float Size);

/// <summary>The definition of a street scene from content/city/scenes.json, with its position in the city.</summary>
public sealed record StreetScenePlan(string Timeline, PseudoActivityGroup Group, NpcSpawnPoint[] People)
{
    public const string File = "city/scenes.json";

    /// <summary>Metres round its middle that must be free.</summary>
    public required float Room { get; init; }

    /// <summary>One scene on the free ground nearest to each of these places, as x and z.</summary>
    public Vector2[] Near { get; init; } = [];

    /// <summary>Besides, so many scenes beside the streets of these kinds of quarters.</summary>
    public string[] Quarters { get; init; } = [];

    public int Count { get; init; }

    /// <summary>When it may begin.</summary>
    public DaySpan Hours { get; init; }

    /// <summary>How likely it plays when the hero comes by.</summary>
    public float Chance { get; init; } = 1;

    /// <summary>See <see cref="TimelinePseudoActivity.DistanceToTrigger"/>.</summary>
    public float Approach { get; init; }

    public float ExtraWeight { get; init; }

    /// <summary>Props of the scene, which stand there whether or not it plays.</summary>
    public SceneProp[] Props { get; init; } = [];

    /// <summary>The car on a turntable, which takes the place of a timeline.</summary>
    public Key<VehicleInfo> Podium { get; init; }

    private bool IsSiege => Group >= PseudoActivityGroup.ZombiePolice_1;

    /// <param name="content">Where the file lies.</param>
    /// <param name="faults">Gets what is wrong with it.</param>
    /// <param name="names">Everything that may be named; only the content check has them.</param>
    public static StreetScenePlan[] Read(ContentFolder content, Faults faults, QuestNames? names = null)
    {
        var file = DataValue.Read(content.PathOf(File), faults);
        var scenes = new QuestData(file, names).List("scenes", ReadScene);
        file.FaultUnread();
        return scenes;
    }

    /// <summary>Builds the scene below an object, at rest.</summary>
    public PseudoActivity Build(SceneObject parent, Vector3 position, Quaternion rotation)
    {
        var stage = parent.AddChild(Podium.IsNone ? Timeline : "Podium");
        stage.IsActive = false;
        stage.Transform.Place(position, rotation);
        if (!Podium.IsNone) return PodiumVehicleActivity.Build(stage, Podium, Group);
        var player = stage.Add(new TimelinePlayer { Timeline = stage.World.Timelines.Get(Timeline), Ground = MissionLayers.Land(stage.World.Layers) });
        Vector3[] props = [.. PlaceProps(position, rotation).Select(prop => prop.Place.Translation)];
        return stage.Add(IsSiege ? new ZombiePoliceTimelinePseudoActivity
        {
            Player = player, Group = Group, SpawnPoints = People, DistanceToTrigger = Approach, ChanceToActivate = new(0, Chance), QualityConfigExtraWeight = ExtraWeight,
            PropPlaces = props, Hours = Hours,
        } : new TimelinePseudoActivity
        {
            Player = player, Group = Group, SpawnPoints = People, DistanceToTrigger = Approach, ChanceToActivate = new(0, Chance), QualityConfigExtraWeight = ExtraWeight,
            PropPlaces = props, Hours = Hours,
        });
    }

    /// <summary>The props of a scene that stands there, for the location to put up.</summary>
    public IEnumerable<PDOPlace> PlaceProps(Vector3 position, Quaternion rotation) => Props.Select(prop => new PDOPlace(prop.Kind,
        Rotations.Compose(position + Vector3.Transform(prop.At, rotation), rotation * Rotations.Yaw(prop.Turn), new(prop.Size))));

    private static StreetScenePlan ReadScene(QuestData scene) => new(scene.Name("timeline", NameKind.Timeline, "")!,
        scene.Choice("group", PseudoActivityGroup.Default),
        [.. (scene.Value.Find("people")?.Fields ?? []).Select(role => ReadRole(role.Name, new(role.Value, scene.Names)))])
    {
        Podium = scene.Has("podium") ? scene.Key<VehicleInfo>("podium") : default,
        Room = scene.Number("room", 2),
        Near = [.. (scene.Value.Find("near")?.Items ?? []).Select(place => place.Items is [var x, var z] ? new Vector2(x.Number(), z.Number()) : default)],
        Quarters = [.. (scene.Value.Find("quarters")?.Items ?? []).Select(quarter => quarter.Text())],
        Count = scene.Whole("count"),
        Hours = scene.Value.Find("hours")?.Items is [var from, var until] ? new(from.Number(), until.Number()) : default,
        Chance = scene.Number("chance", 1),
        Approach = scene.Number("approach", 0),
        ExtraWeight = scene.Number("extraWeight", 0),
        Props = scene.List("props", prop => new SceneProp(prop.Key<PDOInfo>("kind"), prop.Vector("at"), prop.Number("turn", 0), prop.Number("size", 1))),
    };

    private static NpcSpawnPoint ReadRole(string role, QuestData data) => new(role, data.Keys<NPCInfo>("kinds"))
    {
        DontTransferToSmartNpc = data.Flag("leaves"),
        NPCBehaviourType = data.Has("behaviour") ? data.Choice("behaviour", NPC.NPCBehaviourType.CommonNPCBehavior) : null,
        Weapon = data.Has("weapon") ? data.Key<NPCWeaponInfo>("weapon") : default,
        Stuff = data.Name("holds", NameKind.Model, ""),
    };
}
