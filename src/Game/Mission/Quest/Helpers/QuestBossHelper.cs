using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The bosses of a quest. A zone that follows a boss stays with the last one alive.</summary>
internal sealed class QuestBossHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IBossManager bossManager = null!;

    private readonly List<int> bosses = [], beaten = [];
    private readonly HiddenBody hidden = new();
    private int bossesTotalCount;

    public int SpawnQuestBoss(Key<BossInfo> bossName, Standpoint point)
    {
        int id = bossManager.SpawnBoss(bossName, point.Position, point.Rotation);
        bosses.Add(id);
        bossesTotalCount++;
        return id;
    }

    /// <summary>Position of the quest's boss; null without a living one.</summary>
    public Vector3? GetBossPosition() => bosses.Count > 0 ? bossManager.GetBossPosition(bosses[^1]) : null;

    public int GetSpawnedQuestBossCount() => bosses.Count;

    /// <summary>Number of bosses in the quest, with those who were beaten.</summary>
    public int GetAllBossesInQuestCount() => bossesTotalCount;

    public bool RemoveBossFromQuest(int id)
    {
        if (!bosses.Remove(id)) return false;
        bossManager.RemoveBoss(id);
        return true;
    }

    /// <summary>Notes a boss's death. His body stays until nobody looks.</summary>
    public override void BossKilledAction(int bossID)
    {
        if (bosses.Remove(bossID)) beaten.Add(bossID);
    }

    public void RemoveAllBossesFromQuest()
    {
        foreach (int id in bosses.ToArray()) RemoveBossFromQuest(id);
    }

    /// <summary>Begins a fight that ends at a share of their health, in percent. The player sees whom he fights.</summary>
    public void BeginFight(float endsAt)
    {
        ExpectEnd(endsAt);
        if (GetBossPosition() is { } place) Helpers.PlayerHelper.LookTo(place);
    }

    /// <summary>Tells at which share of their health they give up, in percent.</summary>
    public void ExpectEnd(float endsAt)
    {
        foreach (int id in bosses) bossManager.ExpectEnd(id, endsAt);
    }

    /// <summary>Whether one has had enough, also while the quest did not ask for it.</summary>
    public bool HasGivenUp() => bosses.Exists(bossManager.HasGivenUp);

    /// <summary>Whether none has any health left. Of those who fall the quest only hears some seconds later.</summary>
    public bool AreAllBeaten() => bosses.TrueForAll(bossManager.IsBeaten);

    /// <summary>Ends the fight with those who are not beaten, before a talk or a film.</summary>
    public void EndFight()
    {
        foreach (int id in bosses) bossManager.EndFight(id);
    }

    /// <summary>Hides the bosses for a film, in which doubles take their places.</summary>
    public void HideBosses()
    {
        foreach (int id in bosses)
            if (bossManager.GetTargetTransform(id) is { } boss) hidden.HideToo(boss.Object);
    }

    /// <summary>Brings the bosses back after a film, each upright to where his double has stood last, and into the picture.</summary>
    public void ShowBosses(Film film)
    {
        hidden.Show();
        if (bosses.Count == 0) return;
        var timeline = World.Timelines.Get(film.Timeline);
        foreach (var role in timeline.Roles)
            if (role is { Model: { } model, Place: { } way }
                && databaseManager.GetAllInfoByType<BossInfo>().FirstOrDefault(info => info.ModelTemplate == model) is { } info
                && bossManager.FindBoss(info) is { } boss)
            {
                var place = film.Position + Vector3.Transform(way.At(timeline.Seconds), film.Rotation);
                boss.Place(place, film.Rotation * Rotations.Yaw(role.Turn?.At(timeline.Seconds).Y ?? 0));
                Helpers.PlayerHelper.LookTo(place);
            }
    }

    public override void UpdateProcess()
    {
        if (GetBossPosition() is { } position) Helpers.ZoneHelper.FollowBoss(position);
    }

    public override void ResetHelper()
    {
        // Whoever was beaten in a quest that was won stays until nobody looks.
        foreach (int id in bosses.Concat(beaten))
            if (!Helpers.IsWon || !bossManager.IsBeaten(id)) bossManager.RemoveBoss(id);
        bosses.Clear();
        beaten.Clear();
        bossesTotalCount = 0;
    }
}
