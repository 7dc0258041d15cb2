using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.Crowd;

/// <summary>A person of the crowd.</summary>
public sealed class PedestrianContainer(NPCStatus status, DummyNPCPresenter presenter, PedestrianController controller) : IInstancedID
{
    public NPCStatus Status => status;
    public DummyNPCPresenter Presenter => presenter;
    public PedestrianController Controller => controller;
    public SceneObject NPCModelInstance { get; } = presenter.GetModel();
    public bool IsPoliceman => status.NPCInfo.Fraction == FractionType.Police;

    /// <summary>Whether he stays where he is, since he has nowhere to go.</summary>
    public bool IsStanding => controller.NextRoadPoint == null;

    /// <summary>Where he has settled, if he came to stay.</summary>
    public StandingPlace? Place { get; set; }

    /// <summary>Opacity, below 1 while he fades in.</summary>
    public float Opacity
    {
        get;
        set
        {
            field = value;
            presenter.ModelHelperInstance.Figure.Values.Set(LookNames.Colour, new Vector4(1, 1, 1, value));
        }
    } = 1;

    public int GetInstanceID() => status.NPCID;

    public Vector3 GetInstancePosition() => presenter.Transform.Position;
}
