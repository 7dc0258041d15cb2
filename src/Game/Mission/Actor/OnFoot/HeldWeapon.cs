using Halyard.Engine.Animation;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>The weapon that the hero's body shows in a control mode: follows what the weapon service tells of changes, shots and reloads.</summary>
internal abstract class HeldWeapon : ISubBean
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    public DefaultPlayerActorIKController IKController { get; } = new();

    /// <summary>Whether he fires, or raises the weapon for a trigger that was pulled.</summary>
    public bool IsFiring => playerWeaponManager.IsShooting() || playerWeaponManager.IsAiming();

    protected abstract IPlayerPresenter Holder { get; }

    protected IPlayerManager PlayerManager => playerManager;

    protected IPlayerWeaponManager PlayerWeaponManager => playerWeaponManager;

    protected Animator Animator => Holder.GetAnimator();

    /// <summary>Takes on the pose and the delays of a weapon that is in his hand.</summary>
    public abstract void Apply(IWeapon? newWeapon);

    protected void Begin()
    {
        Apply(playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetResultingWeapon());
        playerWeaponManager.AddListener<ChangeWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        playerWeaponManager.AddListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        playerWeaponManager.AddListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.AddListener<PlayerAttackEvent>(OnAttack, EventContextType.Scene);
    }

    protected void End()
    {
        playerWeaponManager.RemoveListener<ChangeWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        playerWeaponManager.RemoveListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<PlayerAttackEvent>(OnAttack, EventContextType.Scene);
        IKController.DeInit();
    }

    /// <summary>Ends what he did with the old weapon.</summary>
    protected abstract void PutDown();

    protected abstract void OnStartReload(PlayerWeaponEventParameters news);

    protected abstract void OnAttack(PlayerWeaponEventParameters news);

    private void OnChangeWeapon(PlayerWeaponEventParameters news)
    {
        if (news is not { Equip: true, Slot: ShotSlot.Shoot }) return;
        PutDown();
        // A blade strikes with its own point, so it has to be in the hand first.
        if (news.Weapon != null) playerManager.ChangeWeapon(news.Weapon);
        Apply(news.Weapon);
        soundManager.Play(SoundType.ChooseGun, Holder.GetTransform(), 0);
    }

    private void OnEndReload(PlayerWeaponEventParameters news) => Animator.Release(HumanoidAnimationsContainer.ReloadHash);
}
