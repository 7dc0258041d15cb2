using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Scripting;

/// <summary>Fights for a script: aims, clicks as fast as any weapon fires, keeps moving and opens a Plaster Tin in time.</summary>
internal sealed class FightingHands : ISubBean
{
    /// <summary>Seconds for which the button stays down, and of a whole click: some weapons want a new press for each shot.</summary>
    private const double PressSeconds = 0.5, ClickSeconds = 0.56;

    /// <summary>Share of his health below which he is beaten. Whoever is asked whether an advert shall save him has a last spark left.</summary>
    private const float Beaten = 0.001f;

    private const string MedKit = "Item/SmallMedkit";

    [Inject] private ScriptHands hands = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager weaponManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private readonly List<Vector3> path = [];

    /// <summary>The key that attacks; one other than that of the weapon kicks or strikes.</summary>
    public Button Blow { get; set; } = Button.MouseLeft;

    public IPlayerWeapon? Weapon => weaponManager.GetEquippedWeapon(ShotSlot.Shoot);

    public bool HasGun => Blow == Button.MouseLeft && Weapon?.HasRange() == true;

    /// <summary>Whether his gun loses its speed whenever he lets go.</summary>
    public bool WindsUp => Weapon is RangeWeaponInfo { StartDelay: > 0 };

    public Vector3 Place => hands.HeroPlace;

    /// <summary>Where the shots come from, as far as the crosshair is concerned.</summary>
    public Vector3 Eye => cameraManager.GetShootRay().Origin;

    /// <summary>Where he looks.</summary>
    public Vector3 View => cameraManager.GetShootRay().Direction;

    public float HealthShare => playerManager.GetHealthShare();

    /// <summary>Whether he is beaten or arrested, also while the game still asks whether an advert shall save him.</summary>
    public bool HasLost => playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive || HealthShare < Beaten;

    private World World => hands.World;
    private double Now => hands.Clock.UnscaledNow;
    private Vector3 Chest => Place + Vector3.UnitY * 1.4f;

    /// <summary>Turns the view toward a direction, unless he lies: then the camera looks for a place from which he can be seen.</summary>
    /// <returns>Degrees by which it was off.</returns>
    public float Turn(Vector3 way) => playerManager.GetCurrentPlayerPresenter() is RagdollPlayerPresenter ? 0
        : hands.TurnView(View, way).Length();

    /// <summary>Whether nothing solid lies between his chest and a target.</summary>
    public bool Sees(Vector3 target) => IsFree(Chest, target);

    /// <summary>Whether he sees it and nothing solid lies before the crosshair either.</summary>
    public bool HasClearShot(Vector3 target) => Sees(target) && IsFree(Eye, target);

    /// <summary>Whether he could back off from somebody without ending up at a wall.</summary>
    public bool HasRoomBehind(Vector3 enemy)
    {
        const float steps = 3;
        return IsFree(Chest, Chest + (Place - enemy).Flat().Unit() * steps);
    }

    /// <summary>Whether his next steps that way lead over no edge from which he would fall deep.</summary>
    public bool HasGround(Vector3 way)
    {
        const float steps = 4, deep = 2;
        var next = Chest + way.Flat().Unit() * steps;
        return !IsFree(next, next.WithY(Place.Y - deep));
    }

    /// <summary>Where he has to turn to get round what hides a target; null where there are no ways.</summary>
    public Vector3? WayRound(Vector3 target)
        => World.Navigation[NavigationKinds.People].FindPath(Place, target, path) != PathResult.None && path.Count > 1 ? (path[1] - Place).Flat() : null;

    /// <param name="ahead">1 walks forward, -1 back.</param>
    /// <param name="sideSeconds">For so long he goes to one side, then to the other; 0 to neither.</param>
    public void Move(int ahead, double sideSeconds = 0)
    {
        bool goesLeft = Now % (2 * sideSeconds) < sideSeconds;
        // Nobody steps off a roof to evade.
        var right = Vector3.Cross(Vector3.UnitY, View);
        bool stepsAside = sideSeconds > 0 && HasGround(goesLeft ? -right : right);
        hands.Press(Button.W, ahead > 0);
        hands.Press(Button.S, ahead < 0);
        hands.Press(Button.A, stepsAside && goesLeft);
        hands.Press(Button.D, stepsAside && !goesLeft);
    }

    public void Attack(bool aims, bool strikes)
    {
        hands.Press(Button.MouseRight, aims);
        hands.Press(Blow, strikes && (WindsUp || Now % ClickSeconds < PressSeconds));
    }

    /// <summary>Opens a Plaster Tin, if he has one, below a share of his health.</summary>
    public void Heal(float share) => hands.Press(Button.Digit4, HealthShare < share && storageManager.GetItemCount(MedKit) > 0 && Now % 1 < 0.1);

    public void LetGo()
    {
        Move(0);
        Attack(aims: false, strikes: false);
        hands.Press(Button.Digit4, false);
    }

    private bool IsFree(Vector3 from, Vector3 to) => !World.Physics.IsBlocked(from, to, MissionLayers.Cover(World.Layers));
}
