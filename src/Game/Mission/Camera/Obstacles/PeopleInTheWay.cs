using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>Finds the people between the camera and the person whom it follows.</summary>
internal sealed class PeopleInTheWay(World world)
{
    private const float Radius = 0.45f;

    /// <summary>Metres before his head within which people stay as they are: they are his enemies or his company, and meant to be seen.</summary>
    private const float Company = 1;

    private readonly Collider[] found = new Collider[16];

    public void AddTo(TransparencyHandler handler, Vector3 camera, Vector3 head)
    {
        float distance = Vector3.Distance(camera, head);
        if (distance <= Company) return;
        var end = Vector3.Lerp(head, camera, Company / distance);
        int count = world.Physics.Overlap(Probe.Capsule(camera, end, Radius), world.Layers.Mask(MissionLayers.People), found);
        for (int i = 0; i < count; i++) handler.AddCover(found[i].Object.Root);
    }
}
