using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>A marked street scene somewhere in the city, which becomes a quest when the hero disturbs it.</summary>
public class QuestRandomEncounterInfo : BaseRandomEncounterInfo
{
    [SelectiveString("QuestName")]
    public string Quest { get; init; } = "";

    /// <summary>Groups of scenes, of which one is chosen for each run.</summary>
    public required PseudoActivityGroup[] PseudoActivityGroups { get; init; }

    public MarkType MarkType { get; init; }

    public override bool Has(string quest) => quest == Quest;

    public override BaseRandomEncounterController CreateController() => new QuestRandomEncounterController(this);
}

internal class QuestRandomEncounterController(QuestRandomEncounterInfo info) : BaseRandomEncounterController, IFactReceiver<SpecialPseudoActivityTriggered>
{
    private enum ControllerState { WaitPseudoActivityTriggered = 0, DuringQuest = 1, Completed = 2 }

    /// <summary>Metres within which a scene can't appear while he looks there, and the detour in metres that he is sent on to another one for that.</summary>
    private const float NoticeDistance = 90, Detour = 1000;

    /// <summary>The same, wherever he looks: he would be in the middle of it before he knew.</summary>
    private const float OwnGround = 30;

    /// <summary>Seconds after a defeat until it is dark enough for the scene to go. He may wake up right beside it.</summary>
    private const float SecondsToDarkness = 2.5f;

    /// <summary>Metres to the mark at which the quest begins, whether or not the street had room for the scene.</summary>
    private const float ArrivalDistance = 8;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPseudoActivityManager pseudoActivityManager = null!;
    [Inject] private IMarkManager markManager = null!;
    [Inject] private IRuntimeGeneratorID generatorId = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private ControllerState state;
    private Vector3 pseudoActivityPosition;
    private int markId;

    /// <summary>When the hero was last on his feet, and not beaten or under arrest.</summary>
    private double freeAt;

    public override Vector3? Place => state == ControllerState.WaitPseudoActivityTriggered ? pseudoActivityPosition : null;

    protected PseudoActivityGroup PseudoActivityGroup { get; private set; }

    protected IPseudoActivityManager PseudoActivities => pseudoActivityManager;

    private bool IsHeroFree => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive;

    public override void Init()
    {
        freeAt = World.Clock.Now;
        // The nearest one that the location has: to the others he would hardly go.
        var hero = playerManager.GetPlayerPosition();
        PseudoActivityGroup = info.PseudoActivityGroups.MinBy(group
            => pseudoActivityManager.GetGroupLocation(group) is var place && place != Vector3.Zero ? WayTo(place) : float.MaxValue);
        pseudoActivityPosition = pseudoActivityManager.GetGroupLocation(PseudoActivityGroup);
        if (pseudoActivityPosition == Vector3.Zero)
        {
            // The location has no such scene, and the hero would look for it in vain.
            state = ControllerState.Completed;
            return;
        }
        pseudoActivityManager.AddActivateKey(PseudoActivityGroup);
        markId = generatorId.GetUniqueID();
        markManager.SpawnMark(info.MarkType, markId, pseudoActivityPosition);

        float WayTo(Vector3 place)
        {
            float metres = Vector3.Distance(place, hero);
            return metres < OwnGround || (metres < NoticeDistance && cameraManager.Sees(place + Vector3.UnitY)) ? metres + Detour : metres;
        }
    }

    public void ReceiveEvent(SpecialPseudoActivityTriggered data)
    {
        if (data.PseudoActivityGroup == PseudoActivityGroup) Begin();
    }

    public override void ProcessUpdate()
    {
        if (IsHeroFree) freeAt = World.Clock.Now;
        if (state == ControllerState.WaitPseudoActivityTriggered && World.Clock.Now > freeAt + SecondsToDarkness) state = ControllerState.Completed;
        else if (playerManager.HasComeTo(pseudoActivityPosition, ArrivalDistance)) Begin();
    }

    private void Begin()
    {
        if (state != ControllerState.WaitPseudoActivityTriggered || !IsHeroFree) return;
        if (gameConditionManager.IsQuestActive() || gameConditionManager.PreparingForQuest()) return;
        DeInit();
        state = ControllerState.DuringQuest;
        questDataAdapter.GetQuestPropertyReceiver().SetQuestSourcePoint(pseudoActivityPosition);
        questManager.StartQuest(info.Quest);
    }

    public override bool IsActual() => state switch
    {
        ControllerState.WaitPseudoActivityTriggered => !gameConditionManager.IsQuestActive(),
        ControllerState.DuringQuest => gameConditionManager.IsQuestActive() && questDataAdapter.GetQuestInfo().QuestId == info.Quest,
        _ => false,
    };

    public override void DeInit()
    {
        pseudoActivityManager.RemoveActivateKey(PseudoActivityGroup);
        markManager.RemoveMark(markId);
    }
}
