/*
 * Shows the hero or a shop item on a turntable in a street set that is built on first use and
 * afterwards only hidden and shown again. PreviewItem is the centre: it shows the set, lets either
 * the mannequin or a single model appear, and has PreviewItemOnMannequin or ShowModel choose the
 * wanted camera position and start the turntable. An item with a sequence then gets a timeline,
 * which takes over the mannequin until it stops. OnFrame advances that timeline and eases the
 * camera from view toward wantedView. The set's objects exist only after Show, so other entry
 * points check IsShown or isActive first.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Global.Shop.Preview;

public sealed class ShopPreviewManager : Component, IShopPreviewManager
{
    /// <summary>Largest time step of a sequence in seconds: a long frame must not skip a part of it.</summary>
    private const float MaxDeltaTimeForTimeLine = 0.05f;

    /// <summary>Time constant of the camera's movement in seconds.</summary>
    private const float CameraTime = 0.16f;

    /// <summary>Size in metres below which a model floats at eye level and can be tilted, and that height.</summary>
    private const float SmallThing = 1, FloatingHeight = 1.3f;

    private const float FieldOfView = 34, MostTilt = 40;
    private const string HeroRole = "Hero", PaintedCar = "Vehicle/Car/SedanB";

    /// <summary>Position of the set, far above any city, where nothing casts a shadow on it.</summary>
    private static readonly Vector3 StartShopPosition = new(0, 2200, 0);

    /// <summary>
    /// One player per type, made on first use and kept, so that Stopped is subscribed to only once
    /// for each.
    /// </summary>
    private readonly Dictionary<ShopTimeLineType, TimelinePlayer> timelines = [];
    private readonly List<IInfo> itemInfoCache = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IVehiclePaints vehiclePaints = null!;
    [Inject] private IModelPreviewManager modelPreviewManager = null!;

    /// <summary>
    /// Null until the first Show. InitShop fills the turntable, mannequin, model and eye along with
    /// it, so these may be used only once the set exists.
    /// </summary>
    private SceneObject? set;
    private SceneObject turntable = null!;
    private ShopMannequin mannequin = null!;
    private ModelRenderer previewModel = null!;
    private Eye eye = null!;
    private TimelinePlayer? currentTimelinePlayer;
    private ShopItemInfo? shownItem;
    private PreviewPosition wantedView, view;
    /// <summary>
    /// True while the set belongs to the menus. An item can also be previewed while this is false;
    /// StopShow then hides the set instead of returning to the hero.
    /// </summary>
    private bool isActive;

    private bool IsShown => set?.IsActive == true;

    /// <summary>
    /// ShopGlider becomes "shop/glider", and Dance becomes "shop/dance".
    /// </summary>
    public static string TimelineOf(ShopTimeLineType type) => "shop/" + type.ToString().Replace("Shop", "").ToLowerInvariant();

    public void SetActive(bool enable)
    {
        // Must be set before PreviewHero, which returns at once while it is false.
        isActive = enable;
        if (enable) PreviewHero(appears: true);
        else Hide();
    }

    public void PreviewHero(bool appears)
    {
        if (!isActive) return;
        PreviewItem(null, isNew: true);
        // Replaces the position that PreviewItem has just chosen. It has to come after it, because
        // the scale depends on the height of the body that was put on there.
        wantedView = ScaledToHero(PreviewPosition.MainMenu);
        modelPreviewManager.StartShow(turntable.Transform, wantedView.Turn, mostTilt: 0);
        if (appears) StartTimeLine(ShopTimeLineType.Appearance);
    }

    public void Dance()
    {
        if (!isActive) return;
        currentTimelinePlayer?.Stop();
        wantedView = ScaledToHero(PreviewPosition.Dance);
        StartTimeLine(ShopTimeLineType.Dance);
    }

    public void AnimateMannequin(ShopPreviewAnimationInfo animation)
    {
        if (IsShown && mannequin.Object.IsActive && currentTimelinePlayer == null) mannequin.Animate(animation);
    }

    public void PreviewItem(ShopItemInfo? item, bool isNew)
    {
        // Read before Show, which makes IsShown true. It decides below whether the camera jumps to
        // its place, as on opening, or glides there from the last item.
        bool wasShown = IsShown;
        Show();
        shownItem = item;
        // Must precede the new pose: StopTimeLine moves the mannequin to the centre and lets it
        // stand, which would undo the position and animation set further down.
        if (isNew) currentTimelinePlayer?.Stop();
        string model = ModelOf(item);
        (mannequin.Object.IsActive, previewModel.Object.IsActive) = (model == "", model != "");
        if (model == "") PreviewItemOnMannequin(item, isNew);
        else ShowModel(item!, model, isNew);
        if (!wasShown) view = wantedView;
        // Comes last, because StartTimeLine casts whichever of mannequin and model is active by
        // now.
        if (isNew && item is { ShopPreviewVfx: not ShopTimeLineType.None }) StartTimeLine(item.ShopPreviewVfx);
        PlaceCamera();
    }

    /// <summary>
    /// A new item shown by itself gets a new renderer, so ask again after each PreviewItem instead
    /// of keeping the result.
    /// </summary>
    public ModelRenderer? GetTargetModel() => IsShown && previewModel.Object.IsActive ? previewModel : null;

    public void StopShow()
    {
        if (isActive) PreviewHero(appears: false);
        else Hide();
    }

    public void SetUpMannequin()
    {
        // Not new, so the camera, the turntable's angle and a running sequence stay as they are
        // while the clothes change.
        if (IsShown && mannequin.Object.IsActive) PreviewItem(shownItem, isNew: false);
    }

    protected override void OnFrame()
    {
        if (!IsShown) return;
        // A developer's free camera has the picture to itself, and leaves it to nobody who has come meanwhile.
        World.Picture.OnlyEye ??= eye;
        // The sequence waits while the picture is covered. A frame of 0.3 s advances it by only
        // 0.05 s.
        if (!World.Picture.IsCovered) currentTimelinePlayer?.Advance(Math.Min(Clock.UnscaledDelta, MaxDeltaTimeForTimeLine));
        // The share depends on the elapsed time, so the glide is equally fast at any frame rate.
        // At 60 frames a second it is about 27% of the remaining way per frame, and after
        // CameraTime some 5% is left.
        view = view.Toward(wantedView, 1 - MathF.Exp(-3 * Clock.UnscaledDelta / CameraTime));
        PlaceCamera();
    }

    /// <summary>Levels a hang-glider's wing, however the back that carries it is bent.</summary>
    protected override void OnLateFrame()
    {
        if (IsShown && mannequin.Canopy is { IsActive: true } canopy) canopy.Transform.Rotation = mannequin.Transform.Rotation;
    }

    private PreviewPosition ScaledToHero(PreviewPosition position) => position.Scaled(mannequin.Height / Person.Height);

    /// <summary>
    /// An empty name means the mannequin. Paints are shown on one fixed car, and weapons of
    /// vehicles by themselves. Should GetPreviewModel return an empty name, that item goes to the
    /// mannequin too.
    /// </summary>
    private string ModelOf(ShopItemInfo? item) => item switch
    {
        VehicleColorsInfo => ModelOf(databaseManager.GetInfo<VehicleInfo>(PaintedCar)),
        null or ClothesInfo or ArchetypePackShopInfo or WeaponInfo { ShopCategory: not ShopCategory.VehicleWeapon } => "",
        _ => item.GetPreviewModel(),
    };

    private void PreviewItemOnMannequin(ShopItemInfo? item, bool isNew)
    {
        itemInfoCache.Clear();
        slotsManager.GetAllEquippedItems(itemInfoCache, item?.GetName() ?? "", isModelPreview: true);
        if (item is SupportItemInfo { ClothesName.IsNone: false } support) itemInfoCache.Add(databaseManager.GetInfo(support.ClothesName));
        mannequin.Redress(itemInfoCache, item);
        if (!isNew) return;
        wantedView = PreviewPosition.Of(item).Scaled(mannequin.Height / Person.Height);
        (turntable.Transform.LocalPosition, mannequin.Transform.LocalPosition) = (Vector3.Zero, new(0, 0, -wantedView.Reach));
        modelPreviewManager.StartShow(turntable.Transform, wantedView.Turn, mostTilt: 0);
        mannequin.Animate(databaseManager.FindInfo<ShopPreviewAnimationInfo>(item?.ShopPreviewAnim ?? ""));
    }

    private void ShowModel(ShopItemInfo item, string model, bool isNew)
    {
        if (isNew) RenewModel();
        previewModel.Model = World.Models.Get(model);
        // Only for a new item, whose object is fresh; a mere refresh would add the moving parts a
        // second time. The paint below is applied on a refresh as well, so a changed colour shows
        // without restarting the view.
        if (isNew && item is VehicleInfo) ShopPreviewVehicle.AddTo(previewModel.Object);
        previewModel.Paint(item switch
        {
            VehicleColorsInfo paint => paint.Palette,
            VehicleInfo vehicle => vehiclePaints.PaletteFor(vehicle),
            _ => default,
        });
        if (!isNew) return;
        var bounds = previewModel.Model.Bounds;
        // The length is the diagonal of the bounds: a cube of 0.5 m has 0.87 and floats, one of
        // 0.6 m has 1.04 and stands on the ground.
        bool floats = item is WeaponInfo || bounds.Size.Length() < SmallThing;
        // Puts the model's centre on the turntable's axis. A floating one is centred in height
        // too, so that it tilts about its middle; a standing one keeps its own ground level.
        previewModel.Transform.LocalPosition = -bounds.Centre with { Y = floats ? -bounds.Centre.Y : 0 };
        turntable.Transform.LocalPosition = new(0, floats ? FloatingHeight : 0, 0);
        wantedView = PreviewPosition.Around(bounds.Size, floats ? FloatingHeight : bounds.Centre.Y,
            item is WeaponInfo or VehicleInfo or VehicleColorsInfo);
        modelPreviewManager.StartShow(turntable.Transform, wantedView.Turn, floats ? MostTilt : 0);
    }

    /// <summary>Replaces the model's object, so that no moving parts of the last item remain.</summary>
    private void RenewModel()
    {
        previewModel.Object.Destroy();
        previewModel = turntable.AddChild("Model").Add(new ModelRenderer());
    }

    private void StartTimeLine(ShopTimeLineType type)
    {
        if (!timelines.TryGetValue(type, out var player))
        {
            // On the turntable, so that the player can turn a scene as he turns a thing.
            player = turntable.AddChild(type.ToString())
                .Add(new TimelinePlayer { Timeline = World.Timelines.Get(TimelineOf(type)), Runs = TimelineClock.Manual });
            player.Stopped += StopTimeLine;
            timelines.Add(type, player);
        }
        // Cast anew at each start, since the player is kept while RenewModel replaces the model's
        // object.
        player.Cast(HeroRole, mannequin.Object.IsActive ? mannequin.Object : previewModel.Object);
        // The timeline moves the mannequin now, and its own return to standing must not interfere.
        // StopTimeLine enables it again.
        mannequin.IsEnabled = false;
        currentTimelinePlayer = player;
        player.Play();
    }

    private void StopTimeLine()
    {
        currentTimelinePlayer = null;
        // Clears the rotation and scale that a sequence may leave behind. The model's position is
        // not reset, because it holds the centring from ShowModel.
        foreach (var actor in (Transform[])[mannequin.Transform, previewModel.Transform])
            (actor.LocalRotation, actor.LocalScale) = (Quaternion.Identity, Vector3.One);
        mannequin.Transform.LocalPosition = Vector3.Zero;
        mannequin.IsEnabled = true;
        mannequin.Animate(null);
    }

    private void Show()
    {
        if (IsShown) return;
        (set ??= InitShop()).IsActive = true;
        World.Picture.OnlyEye ??= eye;
    }

    private void Hide()
    {
        if (!IsShown) return;
        currentTimelinePlayer?.Stop();
        modelPreviewManager.StopShow();
        set!.IsActive = false;
        // Gives the picture back only if this eye has it; another eye that took it stays.
        if (World.Picture.OnlyEye == eye) World.Picture.OnlyEye = null;
    }

    /// <summary>Builds the set. The stage faces down the street, toward the camera.</summary>
    private SceneObject InitShop()
    {
        var root = Object.AddChild("ShopSet");
        root.IsActive = false;
        // Set before the street is built, because PreviewStreet converts a place to world
        // coordinates while building.
        root.Transform.Position = StartShopPosition;
        root.Add(new ShopSky());
        var stage = PreviewStreet.AddTo(root);
        turntable = stage.AddChild("Turntable");
        mannequin = ShopMannequin.AddTo(turntable, context);
        previewModel = turntable.AddChild("Model").Add(new ModelRenderer());
        // The eye hangs on the stage and not on the turntable, so it stays still while the things
        // turn.
        eye = stage.AddChild("Eye").Add(new Eye { FieldOfView = FieldOfView, Near = 0.1f, Far = 400 });
        return root;
    }

    private void PlaceCamera()
    {
        float side = World.Interface.ReadsRightToLeft ? -1 : 1;
        // Target and camera shift sideways together, so the direction of view stays the same and
        // the hero appears off centre. With Aside 0.75 both are at x = 0.75, or at -0.75 where the
        // menu is mirrored for right-to-left reading.
        var target = new Vector3(view.Aside * side, view.Height, 0);
        var place = target + new Vector3(0, view.Rise, 1) * view.Distance;
        (eye.Transform.LocalPosition, eye.Transform.LocalRotation) = (place, Rotations.Look(target - place));
    }
}
