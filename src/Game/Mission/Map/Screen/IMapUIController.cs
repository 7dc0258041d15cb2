using System.Numerics;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Traffic.Metro;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>The logic of the map screen. The services of quests, houses and the metro register with it.</summary>
public interface IMapUIController : IUIController
{
    void OnMapClicked(Vector2 viewportPoint);

    /// <summary>Answers the choose key. In the metro it chooses the station beside the point, and travels to the one that is chosen already.</summary>
    void OnMapChosen(Vector2 viewportPoint);

    void ShowIconsBySortType(IconSortButtonType type);

    void HideIconsBySortType(IconSortButtonType type);

    void ResetSort();

    /// <summary>False for a filter that would show nothing.</summary>
    bool HasMarks(IconSortButtonType type);

    void StartMissionClicked();

    /// <summary>Sets the player's mark, and with it a route, to the chosen mark, or takes it away from there.</summary>
    void ShowWayClicked();

    /// <summary>Brings the nearest marks of a filter into view, and where the story goes on.</summary>
    /// <param name="goesThere">Puts that, else the nearest one that is open to the player, into the middle, under the crosshair.</param>
    void ShowNearest(IconSortButtonType type, bool goesThere);

    /// <summary>
    /// Highlights the flag of the story's next quest, and widens the view around the player until it is in it. On a gamepad the crosshair begins on that
    /// flag, or on the one of the running quest.
    /// </summary>
    void ShowNextStep();

    void ResetSelectedMark();

    void SetPropertyManager(IPropertyManager propertyManager);

    void BuyPropertyClicked();

    void CollectPropertyClicked();

    void WatchAdsClicked();

    void TeleportButtonClick();

    void SetMetroManager(IMetroManager metroManager);

    /// <param name="isChanged">To the selected station; else out at the one where the player is.</param>
    void GoToStation(bool isChanged);

    bool NoMapData();

    bool HasQuest();

    bool CanGiveUpQuest();

    void RestartCurrentQuest();

    void AbortCurrentQuest();

    IBaseMapInfo? GetCurrentQuestInfo();

    /// <summary>Turns the open map into that of the metro, at the station at this place.</summary>
    void SetupUIMetroElements(Vector3 stationPosition);

    void RemoveUIMetroElements();

    void ChangePropertyTabColor(bool canCollect);

    void DateQuestButtonClicked();
}
