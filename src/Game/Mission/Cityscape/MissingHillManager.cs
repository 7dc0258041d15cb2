/*
 * Keeps the hill's state in step with the story, and carries a player who leaves it in its Park
 * state over to the city. Show runs at each location load and at the quest events of the scene,
 * and picks the state by the quests named in the hill's plan. TakeOver starts the global game mode
 * at the place of the leap. Whether he was gliding is noted in a Leap held by the World, which
 * GlideOn reads and clears after the load.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Updates the state of the hill with the story's progress. Whoever jumps off the park up there lands in the city.</summary>
[Singleton]
public sealed class MissingHillManager : Component, IPlaceBelow, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IParachutePlayerActor parachutePlayerActor = null!;
    private bool isLeft;

    public void PostResolved()
    {
        loadSceneManager.OnLocation(_ =>
        {
            Show();
            StartRoutine(GlideOn());
        });
        questManager.AddListener<QuestEvent>(_ => Show(), EventContextType.Scene);
    }

    /// <summary>
    /// Returns true when the leap is handled here, and false outside ExternalQuest0, without a
    /// hill, or with one that is not in the Park state.
    /// </summary>
    public bool TakeOver(Vector3 position, Vector3 heading)
    {
        // The hill stays for some steps while the city is being loaded.
        if (isLeft) return true;
        if (gameModeManager.CurrentGameMode() != GameModeType.ExternalQuest0) return false;
        if (World.Scenes.FindComponent<MissingHill>()?.State != HillState.Park) return false;
        isLeft = true;
        World.Companion<Leap>().IsGliding = currentActorProcessor.GetCurrentActor() is IParachutePlayerActor;
        gameModeManager.PushOverrideSpawnPosition(position, Rotations.Look(heading.Flat().Unit(), Vector3.UnitY));
        gameModeManager.RunGameMode(GameModeType.GlobalGame);
        return true;
    }

    /// <summary>Opens his parachute again, if he left the hill under it.</summary>
    private IEnumerator<Wait> GlideOn()
    {
        yield return Wait.NextFrame;
        var leap = World.Companion<Leap>();
        if (leap.IsGliding && currentActorProcessor.GetCurrentActor() is PlayerActor falling) falling.HandOver(parachutePlayerActor);
        // Cleared whether or not the parachute was opened, so that a later load of a location does
        // not open it again.
        leap.IsGliding = false;
    }

    private void Show()
    {
        if (World.Scenes.FindComponent<MissingHill>() is not { } hill) return;
        var plan = hill.Plan;
        // Runs from the last state back to the first, since the first finished quest decides: with
        // Moors and Holds finished but not Opens, the hill is Moored. With none finished it keeps
        // the state it has.
        foreach (var (quest, state) in (ReadOnlySpan<(string, HillState)>)
            [(plan.Opens, HillState.Park), (plan.Moors, HillState.Moored), (plan.Holds, HillState.Held), (plan.Shows, HillState.Adrift)])
        {
            if (!globalQuestManager.IsQuestFinished(quest)) continue;
            hill.State = state;
            if (state >= HillState.Moored) DropAnchors(hill);
            return;
        }
    }

    private static void DropAnchors(MissingHill hill)
    {
        // Show comes here again at later quest events, so the child itself marks that the timeline
        // has been started.
        if (hill.Object.FindNamed("Anchors") != null) return;
        hill.Object.AddChild("Anchors").Add(new TimelinePlayer { Timeline = hill.World.Timelines.Get("quests/hill-at-anchor") }).Play();
    }

    /// <summary>What the city has to know of a leap off the hill.</summary>
    private sealed class Leap
    {
        public bool IsGliding { get; set; }
    }
}
