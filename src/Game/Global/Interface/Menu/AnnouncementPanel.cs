/*
 * Shows a list of announcements in turn on a single button, with a small flag for each. AddTo
 * builds the panel inactive; its owner then switches it with SetActive, hands over the list with
 * Refresh and drives the rotation through ProcessUpdate. OnFrame only remembers where the focus
 * was, for GoBack.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>Shows the announcements one after another.</summary>
public sealed class AnnouncementPanel : Component
{
    public const float ScrollPeriod = 3.5f;

    /// <summary>
    /// Grows to the longest list so far and is reused; Refresh hides the surplus. It must not be
    /// shorter than infos, since SelectTab indexes it by announcement.
    /// </summary>
    private readonly List<IconVisual> tabs = [];
    private IReadOnlyList<AnnouncementInfo> infos = [];
    private PushButton button = null!;
    private NoticeLook look = null!;
    private Rectangle tabPlace = null!;
    private Control? cameFrom;
    private int currentTabIndex;
    private float timer;

    public static AnnouncementPanel AddTo(SceneObject screen)
    {
        var area = screen.AddArea("Announcements").Place(Spot.LowerLeft, 704, Metrics.Margin, 500, 132);
        area.Object.IsActive = false;
        var panel = area.Object.Add(new AnnouncementPanel());
        panel.button = area.Object.Add(new PushButton());
        panel.button.Click += panel.OnClick;
        panel.button.Navigate = panel.GoBack;
        panel.look = area.Object.Add(new NoticeLook());
        panel.tabPlace = area.Object.AddLine("Tabs", spacing: 8).Place(Spot.LowerLeft, 128, 26, 340, 14);
        return panel;
    }

    public void SetActive(bool enable)
    {
        Object.IsActive = enable;
        // Without entries, ProcessUpdate and OnClick do nothing until the next Refresh.
        if (!enable) infos = [];
    }

    public bool IsActive() => Object.IsActive;

    public void Refresh(IReadOnlyList<AnnouncementInfo> announcements)
    {
        infos = announcements;
        timer = ScrollPeriod;
        while (tabs.Count < infos.Count) tabs.Add(tabPlace.Object.AddIcon($"Tab {tabs.Count}", "flag", Palette.ClothFolded, 18));
        for (int i = 0; i < tabs.Count; i++) tabs[i].Object.IsActive = i < infos.Count;
        SelectTab(0);
    }

    public void ProcessUpdate(float deltaTime)
    {
        // A single announcement has nothing to rotate to.
        if (infos.Count < 2) return;
        timer -= deltaTime;
        if (timer >= 0) return;
        // Wraps around: of three announcements, index 2 is followed by 0.
        SelectTab((currentTabIndex + 1) % infos.Count);
        timer = ScrollPeriod;
    }

    public void OnClick()
    {
        // The index stays at its old value when the list is emptied, so it is checked before use.
        if (currentTabIndex < infos.Count) infos[currentTabIndex].OnClick(infos[currentTabIndex].Id);
    }

    protected override void OnFrame()
    {
        // Skips the panel's own button, as GoBack would otherwise lead back to where the focus
        // already is.
        if (World.Interface.Focus.Current is { } current && current != button) cameFrom = current;
    }

    /// <summary>Leads back to the entry of the menu from which keys came. The nearest control to the left would be the one that quits.</summary>
    private bool GoBack(InterfaceKey key)
    {
        // Only the left key is taken over, and only while the remembered control can still hold
        // the focus; false declines the key.
        if (key != InterfaceKey.Left || cameFrom == null || !World.Interface.Focus.CanHold(cameFrom)) return false;
        cameFrom.TakeFocus();
        return true;
    }

    private void SelectTab(int index)
    {
        // Refresh selects 0 even for an empty list, which leaves the previous look in place.
        if (index >= infos.Count) return;
        currentTabIndex = index;
        var info = infos[index];
        (look.Icon, look.Colour, button.Caption) = (info.Sprite, info.ThemeColor, info.Title);
        for (int i = 0; i < infos.Count; i++) tabs[i].Colour = i == index ? Palette.Ink : Palette.ClothFolded;
    }
}
