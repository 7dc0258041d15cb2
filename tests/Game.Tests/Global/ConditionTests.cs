/*
 * Checks how the condition manager makes one answer out of the answers of many. Crowd and Quests
 * reply with fixed values; the test adds them in a known order, compares the joint answers, then
 * leaves the mission and asks again. Which scene owns a component decides whether it is still
 * asked afterwards.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;

namespace Halyard.Game.Tests.Global;

public class ConditionTests
{
    private sealed class Crowd(int people, int guards) : INPCHolder
    {
        public int GetNpcCount() => people;

        public int GetGuardNpcCount() => guards;
    }

    /// <summary>Knows several answers.</summary>
    private sealed class Quests(bool allows) : Component, IQuestConditions, IQuestBlocker, IVehicleConditions
    {
        /// <summary>
        /// Counts the calls, so that the test can tell who was asked and not just what came out.
        /// </summary>
        public int Asked { get; private set; }

        public bool IsQuestActive() => !allows;

        public bool PreparingForQuest() => false;

        public bool IsLossShown() => false;

        public bool AllowedToStartQuest(Action? afterResolve)
        {
            Asked++;
            return allows;
        }

        public bool IsCarAccelerationAllowed() => allows;

        public bool IsInteractButtonAllowed() => true;

        public bool IsVehicleIndispensable() => false;
    }

    [Fact]
    public void Everybody_who_knows_is_asked_and_a_mission_takes_its_answers_along()
    {
        using var desk = new MenuDesk();
        var conditions = desk.Get<IGameConditionManager>();
        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.GlobalGame));
        desk.Wait(2.5);
        Assert.Equal((false, true, true, "MainLocation"),
            (conditions.IsQuestActive(), conditions.IsCarAccelerationAllowed(), conditions.AllowedToStartQuest(null), conditions.GetCurrentLocationName()));

        var global = desk.World.Scenes.Kept.AddObject("Global quests").Add(new Quests(true));
        // The first scene in All goes when the mission ends and takes this object and the late one
        // with it, while the object in Kept outlives the change of mode.
        var mission = desk.World.Scenes.All[0].AddObject("Quests").Add(new Quests(false));
        var late = desk.World.Scenes.All[0].AddObject("Late").Add(new Quests(true));
        desk.Do(() =>
        {
            foreach (var each in (IGameCondition[])[global, mission, late, new Crowd(100, 2), new Crowd(6, 1)]) conditions.AddCondition(each);
        });
        Assert.Equal((true, false, false), (conditions.IsQuestActive(), conditions.IsCarAccelerationAllowed(), conditions.AllowedToStartQuest(null)));
        // The question goes round in the order of adding and ends at the first refusal: global
        // allows, mission refuses, so late is not reached.
        Assert.Equal((1, 1, 0), (global.Asked, mission.Asked, late.Asked));
        Assert.True(conditions.MaxNpcInGameReached() && conditions.MinGuardNPCInGameReached());

        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.None));
        desk.Wait(2.5);
        Assert.Equal((false, true, true), (conditions.IsQuestActive(), conditions.IsCarAccelerationAllowed(), conditions.AllowedToStartQuest(null)));
        Assert.False(conditions.MaxNpcInGameReached());
        // One more question has raised global from 1 to 2, while mission stays at 1 because it
        // left with its scene.
        Assert.Equal((2, 1), (global.Asked, mission.Asked));
    }
}
