/*
 * Shows a weapon's modifications as up to three lines of cells beside a column with its progress
 * and offers. AddTo builds the whole screen once; Open then names the weapon to the controller,
 * which fills the screen through the Update methods. Presses and moves of the focus go back to the
 * controller, and it answers by updating the view again, so no rule about prices or points is
 * decided here. The lists of holders, labels and cells share the line as their index.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Equipment.Mods;

/// <summary>The weapon and what gems buy for it on the column; its modifications, line by line, on the sheet.</summary>
public sealed class WeaponModsView : BaseView, IWeaponModsView, IBackButtonListener
{
    /// <summary>
    /// A composition may have no more lines than this: UpdateLinesStatuses indexes lineLabels by
    /// line and would run past its end.
    /// </summary>
    private const int MostLines = 3;
    private const float LineHeight = 244;

    /// <summary>
    /// These three lists are filled together by BuildSheet, one entry per line in order, and keep
    /// their length; only the cells within a line change with the weapon.
    /// </summary>
    private readonly List<Rows<ModViewHelper>> existingHelpers = [];
    private readonly List<SceneObject> lineHolders = [];
    private readonly List<(Label Words, IconVisual Lock)> lineLabels = [];

    [Inject] private IWeaponModsUIController controller = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private PushButton upgradeButton = null!, buyLevelButton = null!, buyPointButton = null!, resetModsButton = null!;
    private Label weaponNameField = null!, modNameField = null!, modDescriptionField = null!, levelField = null!, freePointsField = null!;
    private SimpleProgressBar experienceField = null!;
    private IconVisual picture = null!;
    private FlagIcon modIcon = null!;
    private Purse gems = null!;
    /// <summary>
    /// Null until the controller has chosen a cell for the first time, hence the null checks where
    /// it is used.
    /// </summary>
    private ModViewHelper? selected;

    /// <summary>Adds the screen with its controller.</summary>
    public static WeaponModsView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddBackdrop("WeaponMods", BackdropKind.Veil).Fill().Object;
        screen.IsActive = false;
        screen.Add(new WeaponModsUIController());
        var view = screen.Add(new WeaponModsView());
        screen.Add(new FocusScope());
        var (column, sheet) = screen.AddReadingScreen("Improve", 1160);
        // The fields for labels, buttons and lists are filled by these two calls, so no Update
        // method may run before them.
        view.BuildColumn(column);
        view.BuildSheet(sheet);
        screen.AddHints(Hint.Choose, new Hint(InterfaceKey.Back, "Back", view.Close));
        return view;
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    public void Open(string weaponName)
    {
        var weapon = databaseManager.GetInfo<WeaponInfo>(weaponName);
        (weaponNameField.Text, picture.Icon) = (localizationManager.Translate(weapon.TitleKey), weapon.Icon);
        // Must come before Open: the controller's OnOpen loads the levels of whichever weapon is
        // set at that time.
        controller.SetCurrentWeaponName(weaponName);
        Open();
        // Comes last, because it is the choice of the first cell in OnOpen that sets the
        // selection.
        selected?.Button.TakeFocus();
    }

    public void BackButtonClicked(bool isSceneContext) => Close();

    public void CreateModsField(int[][] installedModLevels, int[][] modsMaxLevels)
    {
        for (int index = 0; index < MostLines; index++)
        {
            // The lambda below needs a copy of its own, since a for loop has a single variable
            // that all its lambdas would share.
            int line = index;
            // A weapon with two lines hides the third holder and shows it with an empty row of
            // cells. Without that, cells left from a weapon with three lines would index past the
            // end of the new arrays.
            lineHolders[line].IsActive = line < installedModLevels.Length;
            existingHelpers[line].Show(installedModLevels.ElementAtOrDefault(line) ?? [], (cell, _, row) => cell.Init(line, row, CellPressed));
        }

        UpdateModsProgress(installedModLevels, modsMaxLevels);
    }

    public void SetSelectionFrame(int line, int row)
    {
        // The old frame is removed before the new one is set, so choosing the same cell again
        // leaves it framed.
        selected?.SelectionFrameActive(false);
        selected = existingHelpers[line][row];
        selected.SelectionFrameActive(true);
    }

    /// <summary>
    /// Each cell knows its line and row from Init, so both arrays must have the shape that
    /// CreateModsField was given.
    /// </summary>
    public void UpdateModsProgress(int[][] installedModLevels, int[][] modsMaxLevels)
        => ForEachCell(cell => cell.UpdateProgress(installedModLevels[cell.Line][cell.Row], modsMaxLevels[cell.Line][cell.Row]));

    public void UpdateModsIcons(string[][] icons)
    {
        ForEachCell(cell => cell.UpdateIcon(icons[cell.Line][cell.Row]));
        // The large icon beside the cells follows the selection, so the selection has to be set
        // before the icons are updated.
        if (selected != null) modIcon.Icon = icons[selected.Line][selected.Row];
    }

    public void UpdateUpgradeButton(bool state) => Enable(upgradeButton, state);

    public void UpdateBuyLevelButton(bool interactable, int cost) => Offer(buyLevelButton, interactable, cost);

    public void UpdateBuyPointButton(bool interactable, int cost) => Offer(buyPointButton, interactable, cost);

    public void UpdateResetButton(bool interactable, int cost) => Offer(resetModsButton, interactable, cost);

    public void UpdateWeaponProgress(int weaponLevel, int freePoints, int currentExp, int expForUp)
    {
        levelField.Text = Translate("WeaponLevel", weaponLevel);
        freePointsField.Text = Translate("WeaponFreePoints", freePoints);
        // No experience is left to gain at the last level, where expForUp is 0: the bar is full
        // and the division is avoided. Otherwise 30 of 120 fills a quarter; the cast keeps the
        // division from rounding down to 0.
        experienceField.SetProgressPercent(expForUp == 0 ? 1 : (float)currentExp / expForUp);
        experienceField.SetText(expForUp == 0 ? localizationManager.Translate("MAX") : $"{currentExp}/{expForUp}");
        // The controller sends the progress after each purchase, so the purse shows the reduced
        // sum at once.
        gems.Amount = VelmorUtils.FormatNumber(storageManager.Gems);
    }

    public void UpdateModDescription(string modName, string modDescription) => (modNameField.Text, modDescriptionField.Text) = (modName, modDescription);

    /// <summary>Updates which lines are unlocked. Only the next one says what it waits for.</summary>
    public void UpdateLinesStatuses(bool[] statuses)
    {
        ForEachCell(cell => cell.SetAvailable(statuses[cell.Line]));
        int next = Array.IndexOf(statuses, false);
        for (int line = 0; line < statuses.Length; line++)
        {
            lineLabels[line].Lock.Object.IsActive = line == next;
            lineLabels[line].Words.Text = line == next ? Translate("ModLineLocked", line * WeaponModsUIController.WeightOfLine + 1) : "";
        }
    }

    protected override void OnFrame()
    {
        // Lets the selection follow the focus without a press. ChooseMode makes the cell the
        // selected one, so the comparison fails on the next frame and the view isn't refreshed
        // over and over.
        if (World.Interface.Focus.FindChosen<ModViewHelper>() is { } cell && cell != selected) controller.ChooseMode(cell.Line, cell.Row);
    }

    private void CellPressed(int line, int row)
    {
        // The choice comes first, so the upgrade button already has the state for this cell when
        // it gets the focus. A press that didn't come from the Choose key leaves the focus where
        // it is.
        controller.ChooseMode(line, row);
        if (World.Interface.WasPressed(InterfaceKey.Choose)) upgradeButton.TakeFocus();
    }

    private void ForEachCell(Action<ModViewHelper> change)
    {
        // Visits the cells of the present weapon only, as unused lines were given none.
        foreach (var line in existingHelpers)
            for (int row = 0; row < line.Count; row++) change(line[row]);
    }

    private void Offer(PushButton button, bool interactable, int cost)
    {
        // The price is set even for an offer that is disabled, so the player can see what it would
        // cost.
        button.Object.Get<ButtonLook>().Price = VelmorUtils.FormatNumber(cost);
        Enable(button, interactable);
    }

    /// <summary>
    /// Enables a button. One that is disabled while it has the focus hands it to the selected modification, never to something that costs gems.
    /// </summary>
    private void Enable(PushButton button, bool interactable)
    {
        if (!interactable && button.IsFocused) selected?.Button.TakeFocus();
        button.IsInteractable = interactable;
    }

    private string Translate(string key, int figure) => localizationManager.Translate(new LocalizationManager.String(key, [figure]));

    private void BuildColumn(SceneObject column)
    {
        const float left = 84, width = 456;
        weaponNameField = column.AddLabel("Weapon", "", Letters.Lead, Palette.Cloth);
        Sewing.AreaOf(weaponNameField).Place(Spot.UpperLeft, left, 140, width, 40);
        picture = column.AddIcon("Picture", "", Palette.Cloth, 256);
        // The offset of 100 centres the picture in the column: (456 - 256) / 2.
        Sewing.AreaOf(picture).Place(Spot.UpperLeft, left + 100, 200, 256, 256);
        levelField = column.AddLabel("Level", "", Letters.Figure, Palette.Cloth);
        Sewing.AreaOf(levelField).Place(Spot.UpperLeft, left, 484, width, 48);
        experienceField = column.AddArea("Experience").Place(Spot.UpperLeft, left, 536, width, 40).Object.Add(new SimpleProgressBar { BarGround = Palette.InkRaised });
        Sewing.AreaOf(column.AddLabel("HowToRise", "WeaponLevelHint", Letters.Note, Palette.InkQuiet, wraps: true)).Place(Spot.UpperLeft, left, 584, width, 0);

        gems = column.AddArea("Gems").Place(Spot.LowerLeft, left, 312, 0, 0).Fit().Object.Add(new Purse { Icon = "gem", Colour = Palette.Teal });
        var offers = column.AddColumn("Offers", spacing: 16).Place(Spot.LowerLeft, left, Metrics.Margin, width, 224).Object;
        // The lambdas read the controller when pressed. Passing its method directly would bind to
        // the field's value during building, which fails if it is still null.
        buyLevelButton = AddOffer("BuyLevel", "Buy a level", () => controller.OnBuyLevelButtonPressed(), Weight.Plain);
        buyPointButton = AddOffer("BuyPoint", "Buy a point", () => controller.OnBuyPointButtonPressed(), Weight.Plain);
        resetModsButton = AddOffer("ResetMods", "Reset", () => controller.OnBuyResetButtonPressed(), Weight.Danger);

        PushButton AddOffer(string name, string key, Action buy, Weight weight)
        {
            var button = offers.AddButton(name, key, buy, weight);
            button.Object.Get<ButtonLook>().PriceIcon = "gem";
            return button;
        }
    }

    private void BuildSheet(SceneObject sheet)
    {
        for (int line = 0; line < MostLines; line++)
        {
            // Lines start at 40, 284 and 528. Within each, the cells begin at 64 and are 156 high,
            // which leaves 24 before the next line. The width of 560 holds three cells: 3 * 164 +
            // 2 * 28 = 548.
            var holder = sheet.AddArea($"Line {line}").Place(Spot.UpperLeft, 56, 40 + line * LineHeight, 560, LineHeight).Object;
            var padlock = holder.AddIcon("Lock", "lock", Palette.ClothQuiet, 28);
            Sewing.AreaOf(padlock).Place(Spot.UpperLeft, 0, 14, 28, 28);
            var words = holder.AddLabel("Locked", "", Letters.Body, Palette.ClothQuiet);
            Sewing.AreaOf(words).Place(Spot.UpperLeft, 40, 8, 520, 40);
            var cells = holder.AddLine("Cells", spacing: 28).Place(Spot.UpperLeft, 0, 64, 560, ModViewHelper.Size.Y);
            lineHolders.Add(holder);
            lineLabels.Add((words, padlock));
            existingHelpers.Add(new(cells.Object, ModViewHelper.Template));
        }

        var chosen = sheet.AddColumn("Chosen", spacing: 24).Fill(668, 104, 72, 64).Object;
        modIcon = chosen.AddGap(72).Object.Add(new FlagIcon { IsCentred = false, Colour = Palette.Teal });
        modNameField = chosen.AddLabel("Name", "", Letters.Heading, Palette.Ink, wraps: true);
        modDescriptionField = chosen.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
        // Takes up the spare height, which pushes the free points and the button to the bottom
        // whatever the length of the description.
        chosen.AddGap(0).Grow = 1;
        freePointsField = chosen.AddLabel("FreePoints", "", Letters.Lead, Palette.Ink, wraps: true);
        upgradeButton = chosen.AddButton("Upgrade", "Fit it", () => controller.OnUpgradeButtonPressed(), Weight.Main, isOnCloth: true);
        // The price never changes, as an upgrade takes a single point, so it is set once here and
        // UpdateUpgradeButton only enables or disables.
        var look = upgradeButton.Object.Get<ButtonLook>();
        (look.Price, look.PriceIcon) = ("1", "parts");
    }
}
