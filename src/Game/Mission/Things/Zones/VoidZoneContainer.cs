using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Mission.Location.Sounds;

namespace Halyard.Game.Mission.Things.Zones;

/// <summary>The state of one hazard zone.</summary>
/// <param name="shape">Its own effect, which also says where it is and how large.</param>
internal sealed class VoidZoneContainer(VoidZoneInfo parameters, int initiatorID, VoidZoneEffectParameters shape, double createTime)
{
    public VoidZoneInfo Parameters => parameters;
    public int InitiatorID => initiatorID;
    public VoidZoneEffectParameters Shape => shape;
    public double CreateTime => createTime;

    /// <summary>Its own effect and its extra flames.</summary>
    public List<VoidZoneEffectParameters> Effects { get; } = [shape];

    /// <summary>The time at which it last hit each object.</summary>
    public Dictionary<int, double> HitObjects { get; } = [];

    /// <summary>The time at which each object that is inside now came in.</summary>
    public Dictionary<int, double> HitObjectsFirstTime { get; } = [];

    public SoundPlaces Sound { get; } = new(parameters.ContinuousSound, SoundBehaviourType.Closest, [shape.Position]);

    public bool IsShown { get; set; }

    /// <summary>The developer's outline, while it is drawn.</summary>
    public SceneObject? Outline { get; set; }

    public bool IsBox => shape.PlacementType == VoidZonePlacementType.Box;

    public Probe Space => IsBox ? Probe.Box(shape.Position, shape.Size, shape.Rotation) : Probe.Sphere(shape.Position, shape.Radius);
}
