/*
 * Builds the pooled body for people in the crowd: a template with a kinematic body, a source by
 * which attacks find it and a forward sensor for traffic. The base class takes and releases the
 * model; Setup here adds the sensor's place.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The presenter of a person in the crowd. Its body is kinematic and moved by the clips alone, but it can be hit.</summary>
public sealed class DummyNPCPresenter : NPCPresenter
{
    public static Template Template { get; } = new(nameof(DummyNPCPresenter), root =>
    {
        root.Layer = root.World.Layers[MissionLayers.People];
        root.Add(new DummyNPCPresenter
        {
            Rigidbody = root.Add(new Body { IsKinematic = true }),
            Source = BaseSource.AddTo<NPCSource>(root, new(0, 0.9f, 0), new(0.5f, 1.7f, 0.5f)),
            SensorForward = root.AddChild("SensorForward").Transform,
        });
    });

    public required Body Rigidbody { get; init; }
    public required Transform SensorForward { get; init; }

    public Transform GetForwardTrafficSensor() => SensorForward;

    public override void Setup(BindoraContext context, SceneObject model, NPCStatus status, bool hideHat = false)
    {
        base.Setup(context, model, status, hideHat);
        // Set at each Setup, because a pooled presenter serves one person after another and their
        // offsets can differ.
        SensorForward.LocalPosition = status.NPCInfo.ForwardSensorOffset;
    }
}
