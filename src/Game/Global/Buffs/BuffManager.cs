/*
 * Keeps the hero's active buffs, counts down their time and offers their stats to whoever collects
 * them. PostResolved indexes the buff records by name, AddBuff starts or renews a buff from that
 * index, and OnFrame drives SlowUpdate, which ends those that have run out. StatsChanged is raised
 * when a buff enters or leaves the list, after the change, so a listener that calls GetStats sees
 * the new state.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Global.Buffs;

[Singleton]
public sealed class BuffManager : Component, IBuffManager, IStatsSource, IPostResolved
{
    private const float BuffNotificationDuration = 5;
    /// <summary>
    /// Both the interval between updates and the time taken off in each, so the two can't drift
    /// apart.
    /// </summary>
    private const float SlowUpdatePeriod = 0.5f;

    private sealed class ActiveBuff(BuffInfo info)
    {
        public BuffInfo Info { get; } = info;
        public float TimeLeft { get; set; }
    }

    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;
    [Inject] private readonly ILocalizationManager localizationManager = null!;
    [Inject] private readonly INotification notification = null!;
    [Inject] private readonly IAdsManager adsManager = null!;

    private readonly List<ActiveBuff> activeBuffs = [];
    private readonly SlowUpdateProc slowUpdateProc;
    private Dictionary<string, BuffInfo> buffs = [];

    public BuffManager() => slowUpdateProc = new(SlowUpdate, SlowUpdatePeriod);

    public event Action? StatsChanged;

    /// <summary>
    /// ToDictionary throws if two records share a name.
    /// </summary>
    public void PostResolved() => buffs = databaseManager.GetAllInfoByType<BuffInfo>().ToDictionary(info => info.GetName());

    public void AddBuff(string buffType, float duration, BuffDurationType durationType)
    {
        if (!buffs.TryGetValue(buffType, out var info)) return;
        var buff = Find(buffType);
        bool isNew = buff == null;
        if (buff == null) activeBuffs.Add(buff = new(info));
        // With 10 seconds left and a duration of 30, an additive buff gets 40 and others 30;
        // ByUserPayStatus adds only for a paying user. A new buff starts at 0, so both ways give
        // 30.
        bool isAdded = durationType == BuffDurationType.Additive || durationType == BuffDurationType.ByUserPayStatus && adsManager.IsPayUser();
        buff.TimeLeft = isAdded ? buff.TimeLeft + duration : duration;
        Tell(SituationType.BuffActivated, isNew ? "GetBuffNotification" : "UpdateBuffNotification", info, (int)buff.TimeLeft);
        // Renewal changes only the time, not the stats, so it raises nothing.
        if (isNew) StatsChanged?.Invoke();
    }

    public float GetBuffTimeLeft(string buffName) => Find(buffName)?.TimeLeft ?? 0;

    public void RemoveAllActiveBuffs()
    {
        // Only the time is cleared. The buffs leave the list, with event and notice, in the next
        // SlowUpdate in a mission scene, and GetStats includes them until then.
        foreach (var buff in activeBuffs) buff.TimeLeft = 0;
    }

    public void GetStats(List<StatsUpgrade> stats)
    {
        foreach (var buff in activeBuffs) stats.AddRange(buff.Info.StatsUpgrade);
    }

    // A pause does not make buffs last longer.
    protected override void OnFrame() => slowUpdateProc.ProceedOnFixedUpdate(Clock.Scale > 0 ? Clock.Delta : Clock.UnscaledDelta);

    private ActiveBuff? Find(string name) => activeBuffs.Find(buff => buff.Info.GetName() == name);

    private void SlowUpdate()
    {
        if (!loadSceneManager.IsAnyMissionSceneLoaded()) return;
        // Runs backwards because expired buffs are removed on the way.
        for (int i = activeBuffs.Count - 1; i >= 0; i--)
        {
            var buff = activeBuffs[i];
            buff.TimeLeft -= SlowUpdatePeriod;
            // Exactly 0 still counts as active: a buff of 1 second goes to 0.5, 0 and -0.5, and
            // ends at the third update.
            if (buff.TimeLeft >= 0) continue;
            activeBuffs.RemoveAt(i);
            StatsChanged?.Invoke();
            Tell(SituationType.BuffDeactivated, "LostBuffNotification", buff.Info);
        }
    }

    /// <summary>
    /// The translated title is the first argument of the text; a started or renewed buff adds its
    /// whole seconds, so 29.5 is passed as 29.
    /// </summary>
    private void Tell(SituationType situation, string key, BuffInfo buff, params object[] more)
        => notification.CreateNotification(situation, key, [localizationManager.Translate(buff.TitleKey), .. more], BuffNotificationDuration);
}
