using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero: his health, his fate, and his presenter in the world.</summary>
public interface IPlayerManager : IHitReceiverManager, ICollisionEnterManager, IExplodableManager, IMeleeHitReceiverManager,
    IJumperReactableManager, IVoidZoneReactable, IEventController<PlayerEvent, PlayerEventParameters>
{
    void SpawnPlayerOnTransform(Transform transform);

    /// <summary>Puts the hero into a body of exactly this class.</summary>
    T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter;

    IPlayerPresenter GetCurrentPlayerPresenter();

    Transform GetPlayerTransform();

    Vector3 GetPlayerPosition();

    Vector3 GetPlayerVelocity();

    Vector3 GetNPCTargetOffset();

    void HealPlayer(float amount);

    /// <summary>Refills health, stamina and breath. Armour stays as it is.</summary>
    void RefreshPlayer();

    bool IsEnoughStaminaForAction(StaminaActionType action, float multiplier);

    bool IsEnoughBreathForAction(BreathActionType action);

    void ConfirmStaminaAction(StaminaActionType action, float multiplier);

    /// <summary>Shows and lets hear that he lacks the stamina for what the player wants.</summary>
    void FallShortOfStamina();

    void ConfirmBreathAction(BreathActionType action);

    float GetPlayerHP();

    float GetPlayerMaxHP();

    /// <summary>His health, from 0 to 1.</summary>
    float GetHealthShare();

    float GetPlayerArmor();

    float GetPlayerMaxArmor();

    float GetPlayerStamina();

    float GetPlayerBreath();

    float GetPlayerMaxStamina();

    void AddArmor(float amount);

    void AddStamina(float amount);

    PlayerGameCondition PlayerCurrentCondition();

    void CallDie();

    void Resurrect();

    void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType);

    void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType);

    void DressPlayerModel();

    void PresenterRedress();

    void SetWeaponModel();

    int GetPlayerID();

    bool IsCarIDPlayer(int id);

    /// <summary>Whether an id is that of the hero or of his vehicle.</summary>
    bool IsHeroOrHisVehicle(int id) => id == GetPlayerID() || IsCarIDPlayer(id);

    bool IsPlayerCarDrive();

    bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport, float delay);

    bool IsAttacking();

    bool IsJumping();

    /// <param name="isFrozen">False sets his health free again.</param>
    /// <param name="floor">Share of his health that nobody can take from him; all of it if not said.</param>
    void FreezeHp(bool isFrozen, float floor = 1);

    void FreezeStamina(bool isFrozen);

    LayerMask GetGroundedLayerMask();

    LayerMask GetWallLayerMask();

    void ApplyGodModeEffect();

    bool Immortal();

    /// <summary>Share of his health that he keeps whatever happens: 0 as a rule, 1 where nothing harms him.</summary>
    float GetKeptHealth();

    bool IsUnderWater();

    void PlayersVehicleHPChange(float health, float maxHealth, bool isInVehicle);

    void SetDieMode(DieMode mode);

    bool isPlayerRagDoll();

    void ChangeWeapon(IPlayerWeapon weapon);

    int GetHitProbability();

    void SetSlowing(float value);

    void ResetSlowing();

    /// <summary>Current form of the hero.</summary>
    ArchetypeInfo GetArchetype();

    bool IsPlayerTransformer();

    bool CanUseMetro();

    EffectSize GetPlayerEffectSize();

    void OverrideSpawnPointForNextResurrection(Vector3 position, Quaternion rotation);

    void NextArchetypeForm();

    void SetPlayerReduceDamageConfig(PlayerDamageReduceConfig config);

    /// <summary>Resets the reduction of damage to that of his form on its feet.</summary>
    void ResetReduceDamageConfig();

    void Arrest();

    float GetModelHeight();

    float GetDamageModifier(DamageType damageType);

    float GetStatsMultiplier();

    bool HaveImmunityForDamage(DamageType damageType);
}
