using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>What stays beside every menu screen: the player's purse, the way back and the music.</summary>
public sealed class MenuToolbarView : BaseView, IMenuToolbarView, IBackButtonListener
{
    private const string Music = SoundType.MenuMusic;

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMainUIView menuUIView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDisplayOfferManager displayOfferManager = null!;
    private SceneObject purse = null!;
    private int musicID;
    private float menuMusicCurrentTime;
    private ToolbarType currentType;
    private bool canGoToMenu = true;

    public static MenuToolbarView AddTo(SceneObject canvas)
    {
        var toolbar = canvas.AddArea("Toolbar").Fill();
        toolbar.Object.IsActive = false;
        toolbar.Object.Add(new SafeAreaPanel());
        var bar = toolbar.Object.AddLine("Purse", spacing: 28).Place(Spot.UpperRight, Metrics.Margin, 60, 0, 48).Fit(height: false);
        AddPurse("Currency/Money", "money", Palette.Amber);
        AddPurse("Currency/Gems", "gem", Palette.Teal);
        return toolbar.Object.Add(new MenuToolbarView { purse = bar.Object });

        void AddPurse(string type, string icon, Colour colour)
        {
            var purse = bar.Object.AddArea(type).Fit();
            purse.Object.Add(new Purse { Icon = icon, Colour = colour });
            purse.Object.Add(new AmountDisplay { Type = type, IsGlobalContext = true });
        }
    }

    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Toolbar;

    public override void Open() => Open(ToolbarType.Default);

    public void Open(ToolbarType type)
    {
        if (!IsOpened)
        {
            base.Open();
            musicID = soundManager.Play(Music, 0);
            soundManager.SetPlayTime(musicID, menuMusicCurrentTime);
        }
        currentType = type;
    }

    public override void Close()
    {
        base.Close();
        menuMusicCurrentTime = soundManager.GetPlayTime(musicID);
        soundManager.Stop(musicID);
        musicID = 0;
    }

    public void SetGoToMenuButtonStatus(bool isOpen) => canGoToMenu = isOpen;

    public void ShowPurse(bool isShown) => purse.IsActive = isShown;

    public void PlayButtonClick() => canvasManager.OpenSceneView();

    public void GoToMenuButtonClick()
    {
        menuUIView.Open();
        displayOfferManager.ShowOffer(false);
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        if (canGoToMenu && currentType != ToolbarType.QuestPreparation) GoToMenuButtonClick();
    }
}
