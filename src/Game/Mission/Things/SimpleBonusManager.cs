using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Things;

/// <summary>A location's bonus for the player's first visit.</summary>
[Database("scene-bonuses", "SceneBonus")]
public sealed class SceneBonusInfo : ContentInfo
{
    public required Key<SceneContainer> Location { get; init; }
    public Reward[] Bonuses { get; init; } = [];
}

/// <summary>Gives a location's one-time bonus when its loading screen closes.</summary>
public sealed class SimpleBonusManager : Component, IBean, IPostResolved
{
    private const string SceneBonusPrefixKey = "SceneBonus";

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadingUIController loadingUiController = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    // A mission starts before its location, whose name is therefore asked for only when the screen closes.
    public void PostResolved() => loadingUiController.AddListener<LoadingEvent>(loading =>
    {
        if (!loading.HasLoading) CheckReward(loadSceneManager.GetCurrentLocationName());
    }, EventContextType.Scene);

    internal void CheckReward(string location)
    {
        string bonusKey = SceneBonusPrefixKey + location;
        var bonus = databaseManager.GetAllInfoByType<SceneBonusInfo>().FirstOrDefault(bonus => bonus.Location.Name == location);
        if (bonus is not { Bonuses.Length: > 0 } || preferenceManager.LoadValue(bonusKey, false)) return;
        preferenceManager.SaveValue(bonusKey, true);
        // A quest may begin as he arrives, and its first talk would lie below the pop-up.
        rewardManager.GiveAndShowWhenFree([.. bonus.Bonuses.Where(reward => !reward.RewardName.IsNone)]);
    }
}
