using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Boss;

/// <summary>The Snooze Cabinet, which has a door, summons sleepwalkers and changes its body.</summary>
internal sealed class CoffinBossController(BossStatus status, BossPresenter presenter, BossWeaponConfig[] weapons, SpecialMoveConfig[] specialMoves)
    : BaseBossController(status, presenter, weapons, specialMoves)
{
    /// <summary>Index of the model that it leaves behind.</summary>
    private const int DeadModelIndex = 1;

    private readonly List<int> spawnedZombieIDs = [];

    public IReadOnlyList<int> SpawnedZombieIDs => spawnedZombieIDs;

    /// <summary>Index of the body that it changed to last; -1 while it has the first one.</summary>
    public int LastChangedModel { get; private set; } = -1;

    /// <summary>Always true, since it stands there asleep without a farewell.</summary>
    public override bool HasLeft() => true;

    public override void BossDie()
    {
        base.BossDie();
        ChangeModel(DeadModelIndex);
    }

    public void ChangeModel(int index)
    {
        LastChangedModel = index;
        Presenter.ChangeModel(Status.BossInfo.AdditionalModelTemplates[index]);
        TakeBody();
    }

    public void AddZombie(int id) => spawnedZombieIDs.Add(id);

    /// <summary>Forgets those who are beaten.</summary>
    public void RefreshZombiesIDs(INPCManager npcManager) => spawnedZombieIDs.RemoveAll(id => !npcManager.IsNPCAlive(id));
}
