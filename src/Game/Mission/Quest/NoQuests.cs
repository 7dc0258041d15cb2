/*
 * Answers quest queries with false or an empty result and ignores commands, so callers need no
 * separate branch for play without quests.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

/// <summary>No quest runs, and scenes are over at once.</summary>
public sealed class NoQuests : Component, IStandIn, IQuestReceiver, IGlobalQuestManager, IQuestVehicleAdapter, IQuestNpcAdapter, IQuestDataAdapter, ICutScenesManager
{
    /// <summary>
    /// One shared listener, handed out on every request, so callers get an object and not null.
    /// </summary>
    private readonly QuestListener nobody = new();

    public IQuestAction GetActionReceiver() => nobody;

    public bool IsIDQuestVehicle(int id) => false;

    public bool IsIDQuestNPC(int id) => false;

    public IReadOnlyList<Vector3> GetQuestVehicleWayPoints(int id) => [];

    public void UpdateSliderValues(float value, float maxValue) { }

    public bool TryGetCurrentZone(out QuestZone zone)
    {
        zone = default;
        return false;
    }

    public void AbortQuestOnStart() { }

    public void RemovePlayerCar() { }

    /// <summary>
    /// Runs the callback before returning, so whatever the caller does after this call comes later
    /// than the scene's end.
    /// </summary>
    public void PlayCutScene(CutSceneType type, Action over) => over();
}
