/*
 * Builds the skills screen and turns the player's input into calls to the controller, which
 * answers through the Update methods. AddTo creates controller and view together; the tabs follow
 * at the first Open, when the controller knows its categories. The open category and the skill in
 * the info panel are the state most methods here depend on: both change in answer to the
 * controller, and ChosenRow is found from the latter. Moving the focus, clicking and turning pages
 * all end in OnSkillCategorySelect or OnSkillSelect, so list, panel and preview change together.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Lists;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>The skills screen: categories on the column, the skills of one category on a banner, and between them a preview.</summary>
public sealed class SkillView : BaseView, ISkillView
{
    /// <summary>
    /// Limits the height of the window, not of the list: 7 rows of 72 make at most 504.
    /// </summary>
    private const int MostRows = 7;
    private const float Width = 520;

    /// <summary>Categories whose skills are only useful in a certain form of the hero.</summary>
    private static readonly ArchetypeSkillContainer[] FormSkills =
    [
        new("Archetype/TransformerAircraft", ShopCategory.SkillAirplaneTransformer), new("Archetype/Transformer", ShopCategory.SkillVehicleTransformer),
        new("Archetype/TransformerHelicopter", ShopCategory.SkillHelicopterTransformer), new("Archetype/TransformerFireEngine", ShopCategory.SkillFireEngineTransformer),
        new("Archetype/TransformerSphere", ShopCategory.SkillSphereTransformer), new("Archetype/TransformerTank", ShopCategory.SkillTankTransformer),
        new("Archetype/TransformerMoto", ShopCategory.SkillMotorcycleTransformer), new("Archetype/TransformerCoupe", ShopCategory.SkillSharkTransformer),
    ];

    /// <summary>
    /// Stays empty until the first Open, which takes that as the sign to create the tabs.
    /// </summary>
    private readonly List<(PushButton Button, ShopCategory Category)> skillTypeButtons = [];

    [Inject] private ISkillUIController controller = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IModelPreviewManager modelPreviewManager = null!;
    private SkillInfoPanel skillInfoPanel = null!;
    private SelectingScroll scroll = null!;
    private Rectangle window = null!;
    private ScrollView tabs = null!;
    private Rows<SkillViewButton> skillButtons = null!;
    private Label points = null!;
    private SimpleProgressBar expSlider = null!;
    private Motions unrolling = null!;
    /// <summary>
    /// Set only in UpdateCategoryButtons, so it follows what the controller has chosen rather than
    /// what was clicked.
    /// </summary>
    private ShopCategory openCategory;

    /// <summary>
    /// Found by name on each use, because the rows are filled anew for each category. Null if no
    /// row holds the panel's skill.
    /// </summary>
    private SkillViewButton? ChosenRow => skillButtons.FirstOrDefault(row => row.GetSkillName() == skillInfoPanel.CurInfo?.Name);

    public static SkillView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Skills");
        screen.Add(new SkillUIController { ArchetypeSkillContainers = FormSkills });
        var view = screen.Add(new SkillView());
        view.Build(screen);
        return view;
    }

    public override IUIController? GetCurrentController() => controller;

    public override void PostResolved()
    {
        base.PostResolved();
        storageManager.AddListener<StorageChangeCountEvent>(change =>
        {
            // Level and skill points can change outside this screen, so their display follows the
            // storage.
            if (change.ItemId is "Currency/Level" or "Currency/SkillPoints") ShowPlayer();
        }, EventContextType.Global);
        localizationManager.AddListener<LanguageChangedEvent>(_ =>
        {
            NameTabs();
            // Choosing the same category again rewrites captions and details in the new language,
            // and returns to its first skill. A closed screen can wait, since Open does the same.
            if (IsOpened) controller.OnSkillCategorySelect(openCategory);
        }, EventContextType.Global);
    }

    public override void Open()
    {
        base.Open();
        // Not done in Build, because Categories is filled only in the controller's PostResolved.
        if (skillTypeButtons.Count == 0) AddTabs();
        NameTabs();
        // Prefers SkillPower, then the first category that has skills. If there are none,
        // SkillPower is chosen with an empty list, which hides the info panel.
        var first = controller.Categories.Contains(ShopCategory.SkillPower) ? ShopCategory.SkillPower
            : controller.Categories.FirstOrDefault(ShopCategory.SkillPower);
        controller.OnSkillCategorySelect(first);
        // The list has just been filled, so places are worked out before a tab is scrolled into
        // sight and a row takes the focus.
        World.Interface.Arrange();
        // The list is still where he left it.
        if (skillTypeButtons.Find(tab => tab.Category == openCategory).Button is { } tab) tabs.Reveal(tab.Area);
        ChosenRow?.Button.TakeFocus();
        ShowPlayer();
        unrolling.Play("Open");
    }

    public override void Close()
    {
        base.Close();
        controller.PreviewManagerStopShow();
    }

    public void UpdateCategoryButtons(ShopCategory category)
    {
        openCategory = category;
        foreach (var (button, own) in skillTypeButtons) button.Object.Get<ItemLook>().IsOpen = own == category;
    }

    public void UpdateSkillList(IReadOnlyList<SkillInfo> skills)
    {
        scroll.ClearItems();
        // Must come before Init, which copies the caption into the button.
        foreach (var skill in skills) skill.Caption = localizationManager.Translate(skill.TitleKey);
        skillButtons.Show(skills, (row, skill, index) =>
        {
            // Init gets the callback for a selection made by the scroll, while SetClick handles a
            // press, which also leads the focus on to the panel.
            row.Init(skill, controller.OnSkillSelect);
            row.Button.SetClick(() => Choose(skill));
            row.Button.LeadRight(() => skillInfoPanel.FirstButton);
            row.Refresh(index == 0);
        });
        skillInfoPanel.Object.IsActive = skills.Count > 0;
        // A list that fits its window has no need to move.
        scroll.IsEnabled = skills.Count > MostRows;
        // Three skills give a height of 216, ten give 504, and none gives 0.
        window.Size = new(0, Math.Min(skills.Count, MostRows) * SkillViewButton.Height);
        if (skills.Count == 0) return;
        scroll.SetItems([.. skillButtons]);
        // Comes last, because it leads back into UpdateSkill, which looks for the row and selects
        // it in the scroll.
        controller.OnSkillSelect(skills[0].Name);
    }

    public void UpdateSkill(SkillInfo skill)
    {
        skill.EnoughSp = skill.Next is { } next && storageManager.SkillPoints >= next.Price;
        // Has to come before ChosenRow is used below, since that compares the rows with the
        // panel's skill.
        skillInfoPanel.Init(skill);
        controller.AnimateMannequin(skill);
        var focus = World.Interface.Focus;
        // After its last level, or the last that can be paid for, the player stays with the skill.
        bool isFocusLost = focus.Current is not { } current || !focus.CanHold(current);
        if (ChosenRow is not { } row) return;
        scroll.SetSelectedItem(row);
        // After a purchase the row has one more level to mark, though its caption is unchanged.
        row.Repaint();
        if (isFocusLost) row.Button.TakeFocus();
    }

    public void UpdatePlayerInfo(PlayerInfo info)
    {
        points.Text = localizationManager.Translate(new LocalizationManager.String("LevelAndPoints", [info.Level, info.Sp]));
        // Quiet only while a next level exists that the points do not cover.
        points.Colour = info.Active || info.FullSkill ? Palette.Cloth : Palette.InkQuiet;
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        // Moving the focus onto a row is enough to select it. Comparing the names keeps this from
        // choosing the same skill again in each frame.
        if (World.Interface.Focus.FindChosen<SkillViewButton>() is { } row && row.GetSkillName() != skillInfoPanel.CurInfo?.Name)
            controller.OnSkillSelect(row.GetSkillName());
    }

    private void ChooseCategory(ShopCategory category)
    {
        // A click on the open tab keeps the chosen skill and only leads the focus to its row.
        if (category != openCategory) controller.OnSkillCategorySelect(category);
        World.Interface.Focus.LeadTo(ChosenRow?.Button);
    }

    private void Choose(SkillInfo skill)
    {
        controller.OnSkillSelect(skill.Name);
        World.Interface.Focus.LeadTo(skillInfoPanel.FirstButton);
    }

    private void ShowPlayer()
    {
        UpdatePlayerInfo(new(storageManager.Lvl, storageManager.SkillPoints, true));
        // Experience comes from the preferences, not the storage, and counts as 0 if none was
        // saved.
        float experience = preferenceManager.LoadValue(ExperienceInfo.SavedKey, 0f);
        expSlider.SetProgressPercent(databaseManager.GetInfo<ExperienceInfo>(ExperienceInfo.Hero).GetLevelProgress(storageManager.Lvl, experience));
    }

    private void MoveTab(int by)
    {
        var (button, category) = skillTypeButtons.Neighbour(tab => tab.Category == openCategory, by);
        // Asked before the category changes, as the rows are then filled anew. It decides whether
        // the focus lands on a skill or on the tab.
        bool isOnSkill = World.Interface.Focus.Current?.Object.Find<SkillViewButton>() != null;
        controller.OnSkillCategorySelect(category);
        World.Interface.Arrange();
        tabs.Reveal(button.Area);
        (isOnSkill ? ChosenRow?.Button : button)?.TakeFocus();
    }

    private void AddTabs()
    {
        foreach (var category in controller.Categories)
        {
            var button = tabs.Content.Object.AddTab(category.ToString(), "", () => ChooseCategory(category), IconOf(category), Letters.Label, 64);
            button.LeadRight(() => ChosenRow?.Button);
            button.FocusChanged += control =>
            {
                // With keys or pad, focus alone opens a category; a pointer has to click. The last
                // condition stops a second selection when MoveTab focuses the tab it has just
                // opened.
                if (control.IsFocused && !World.Interface.Focus.IsByPointer && openCategory != category) controller.OnSkillCategorySelect(category);
            };
            skillTypeButtons.Add((button, category));
        }
    }

    private void NameTabs()
    {
        // The category's name in code is also its key for translation, so renaming the enum member
        // would lose the text.
        foreach (var (button, category) in skillTypeButtons) button.Caption = localizationManager.Translate(category.ToString());
    }

    private void Build(SceneObject screen)
    {
        // Passed as a function, so the field is read when the manager is needed and not while the
        // screen is built.
        TurningPad.AddTo(screen, () => modelPreviewManager);
        var column = screen.AddMenuColumn("Skills");
        points = column.AddLabel("Points", "", Letters.Body, Palette.Cloth);
        Sewing.AreaOf(points).Place(Spot.UpperLeft, 84, 138, 480, 40);
        expSlider = column.AddArea("Experience").Place(Spot.UpperLeft, 84, 174, 300, 20).Object
            .Add(new SimpleProgressBar { ShowsPercent = false, Colour = Palette.Teal, BarGround = Palette.InkRaised });

        tabs = column.AddScrollingList("Tabs", new(Metrics.Margin, 204, 90, 44), marksAt: 44);

        var banner = screen.AddBackdrop("Banner", BackdropKind.Banner).Place(Spot.UpperRight, Metrics.Margin, 0, Width, 0).Fit(width: false).Object;
        banner.Add(new Stack { Spacing = 16, Padding = new(36, 44, 36, 64) });
        unrolling = banner.Add(new Motions()).With("Open", Moves.Unrolled);
        window = banner.AddArea("Skills");
        window.Object.Add(new ClipArea());
        var items = window.Object.AddColumn("Items").FillAcross(0, 0).Fit(width: false);
        // One row high and in the middle of the window, this is the place the scroll uses as its
        // centre.
        var marker = window.Object.AddArea("Middle").Place(Spot.Middle, 0, 0, 0, SkillViewButton.Height);
        scroll = window.Object.Add(new SelectingScroll { CenterPlace = marker, ItemsPlace = items });
        skillButtons = new(items.Object, SkillViewButton.Template);
        // CurInfo is read at the press, so the purchase concerns the skill shown at that moment.
        skillInfoPanel = SkillInfoPanel.AddTo(banner, panel => controller.OnSkillUpgrade(panel.CurInfo!), () => controller.GoToShopOnSelectedArchetype());

        screen.AddHints(Hint.Pages(MoveTab), Hint.Choose, TurningPad.HintFor(() => modelPreviewManager), Hint.Back);
        screen.Add(new FocusScope());
    }

    /// <summary>
    /// Vehicle, fire engine and sphere transformers have no case of their own and get the car of
    /// the last line.
    /// </summary>
    private static string IconOf(ShopCategory category) => category switch
    {
        ShopCategory.SkillCommon => "climb",
        ShopCategory.SkillPower => "health",
        ShopCategory.SkillDefence => "armour",
        ShopCategory.SkillStamina => "stamina",
        ShopCategory.SkillKits => "medkit",
        ShopCategory.SkillCraft => "parts",
        ShopCategory.SkillCarControl => "car",
        ShopCategory.SkillMeleeWeapon => "fist",
        ShopCategory.SkillPistols => "pistol",
        ShopCategory.SkillRifles => "rifle",
        ShopCategory.SkillSubMachineGuns => "smg",
        ShopCategory.SkillMachineGuns => "machinegun",
        ShopCategory.SkillLaunchers => "launcher",
        ShopCategory.SkillShotguns => "shotgun",
        ShopCategory.SkillUniqeGuns => "raygun",
        ShopCategory.EyeLaser => "laser",
        ShopCategory.Fly => "plane",
        ShopCategory.SkillAirplaneTransformer => "plane",
        ShopCategory.SkillHelicopterTransformer => "helicopter",
        ShopCategory.SkillMotorcycleTransformer => "motorbike",
        ShopCategory.SkillTankTransformer or ShopCategory.SkillVehicleWeapon => "tank",
        ShopCategory.SkillSharkTransformer => "boat",
        _ => "car",
    };
}
