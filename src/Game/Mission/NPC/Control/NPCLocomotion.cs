using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>The base of a person's movement, on foot or in the air.</summary>
internal abstract class NPCLocomotion(NPCController owner) : ISubBean
{
    /// <summary>Metres over the ground within which he does not turn toward his target, who may be right above him.</summary>
    private const float PreventRotationDistance = 0.2f;

    public abstract Vector3? Goal { get; }
    public abstract bool IsAtGoal { get; }

    protected NPCController Owner => owner;
    protected SmartNPCPresenter Presenter => owner.Presenter;
    protected Transform Place => Presenter.Transform;
    protected World World => Presenter.World;

    /// <summary>Called when he has got a body.</summary>
    public abstract void Init();

    /// <summary>Called when he is about to lose his body.</summary>
    public abstract void DeInit();

    public abstract void SetGoal(Vector3? point, float stopDistance);

    public abstract void Step();

    /// <summary>The level direction to a point.</summary>
    protected Vector3 Toward(Vector3 point)
    {
        var way = (point - Place.Position).Flat();
        return (way.Length() > PreventRotationDistance ? way : Place.Forward.Flat()).Unit();
    }
}
