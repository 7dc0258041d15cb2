using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Global.Tutorial;

/// <summary>How a step highlights its control. Those for play show a hint only; those for menus darken all but the control.</summary>
public enum TutorialPointerType
{
    Default = 0, ForMove = 100, ForMoveWithBackground = 101, ForFight = 300, ForShoot = 400, ForReload = 450, ForDriving = 500,
    ForOpenWeaponSelector = 600, ForWeaponSelectorSlot = 700, ForGetInCar = 800, ForPauseShop = 900, BlockAllScreen = 901, ForLoot = 902,
    ForDefaultButtonInPause = 903, ForCraftButton = 904, ForLootObjectButton = 905,
}

/// <summary>One step of a lesson.</summary>
public sealed class TutorialScenarioElement(QuestData data)
{
    public const string NoRelease = "ScenarioElement/None";

    /// <summary>Key of the agent whose use ends the step.</summary>
    public string UIElementKey { get; } = data.Name("control", NameKind.Control);

    public TutorialPointerType PointerType { get; } = data.Choice("pointerType", TutorialPointerType.Default);

    public string DescriptionKey { get; } = data.Name("hint", NameKind.Text, "");

    public bool PauseGame { get; } = data.Flag("pauseGame");

    /// <summary>The release by a quest that has to come before the next step starts.</summary>
    public string WaitReleaseFromQuestIdentifier { get; } = data.Name("waitsFor", NameKind.Release, NoRelease);

    public bool WaitsForRelease => WaitReleaseFromQuestIdentifier != NoRelease;
}

/// <summary>A lesson: steps that each wait until the player has used one control.</summary>
public sealed class Scenario(string name, QuestData data)
{
    /// <summary>The path of its file, by which quests run it.</summary>
    public string Name => name;

    /// <summary>The mission in which it starts by itself until the tutorial is passed; empty for a lesson that quests run.</summary>
    public string ScenarioScene { get; } = data.Has("scenarioScene") ? data.Key<SceneContainer>("scenarioScene").Name : "";

    public TutorialScenarioElement[] ScenarioElements { get; } = data.List("steps", step => new TutorialScenarioElement(step));

    /// <summary>Whether it is switched off and never starts.</summary>
    public bool IsPassed { get; } = data.Flag("isPassed");

    public bool CanSkipped { get; } = data.Flag("canSkipped");

    public bool CanSkippedAfterTime { get; } = data.Flag("canSkippedAfterTime", true);

    /// <summary>Whether skipping it leaves the tutorial for the city.</summary>
    public bool IsGameTutorial { get; } = data.Flag("isGameTutorial");
}
