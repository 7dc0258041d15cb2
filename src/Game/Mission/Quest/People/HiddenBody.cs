using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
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

    public void Show()
    {
        foreach (var renderer in hidden) renderer.IsEnabled = true;
        hidden.Clear();
    }
}
