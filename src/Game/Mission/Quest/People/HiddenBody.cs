using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Hides bodies for a talk or film: those whom acting figures replace, and those who are in the way.</summary>
internal sealed class HiddenBody
{
    private readonly List<Renderer> hidden = [];
    private readonly List<int> near = [];

    public void Hide(SceneObject body)
    {
        Show();
        HideToo(body);
    }

    /// <summary>Hides one more, with those who are hidden already.</summary>
    public void HideToo(SceneObject body)
    {
        foreach (var renderer in body.AllBelow<Renderer>())
        {
            if (!renderer.IsEnabled) continue;
            renderer.IsEnabled = false;
            hidden.Add(renderer);
        }
    }

    /// <summary>Hides also those who lie beaten within a radius.</summary>
    /// <param name="isActor">Whether a body belongs to what is shown.</param>
    public void HideLying(Vector3 centre, float radius, INPCManager npcs, Predicate<SceneObject>? isActor = null)
    {
        npcs.GetIDsInSphereNonAlloc(centre, radius, near);
        foreach (int id in near)
            if (npcs.IsNPCInRagdoll(id) && npcs.GetTargetTransform(id)?.Object.Root is { } body && isActor?.Invoke(body) != true) HideToo(body);
    }

    /// <summary>Hides also those near a camera who are in its way.</summary>
    public void HideNear(Vector3 lens, float distance, IMeleeTargetHolder[] people, Predicate<Transform> isInWay)
    {
        foreach (var holder in people)
        {
            holder.GetIDsInSphereNonAlloc(lens, distance, near);
            foreach (int id in near)
                if (holder.GetTargetTransform(id) is { } body && isInWay(body)) HideToo(body.Object);
        }
    }

    /// <summary>Hides also those whose heads the picture would show behind a face, or right beside it.</summary>
    public void HideBehind(Vector3 lens, Vector3 face, IMeleeTargetHolder[] people, Predicate<Transform> isInWay)
    {
        const float farthest = 16, head = 0.22f;
        var way = (face - lens).Unit();
        float distance = Vector3.Distance(face, lens);
        HideNear(lens, farthest, people, body => isInWay(body) && IsBehind(body.Position.WithY(body.Position.Y + Person.Height) - lens));

        bool IsBehind(Vector3 other)
        {
            float along = Vector3.Dot(other, way);
            return along > distance && Vector3.Distance(other, way * along) < head * (1 + along / distance);
        }
    }

    public void Show()
    {
        foreach (var renderer in hidden) renderer.IsEnabled = true;
        hidden.Clear();
    }
}
