using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for tanks. The turret follows the view; the player chooses whether the hull does, too.</summary>
[Singleton]
public sealed class TankPlayerActor : WheeledActor
{
    /// <summary>Angle off its nose beyond which it backs toward a place instead of turning round, in degrees.</summary>
    private const float BackwardsFrom = 120;

    /// <summary>Speed at which it creeps round while it is only steered, in kilometres an hour.</summary>
    private const float TurningSpeed = 12;

    private static readonly int RecoilHash = AnimationName.Hash("Beep");

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    private bool isInputsAboutCamera;

    public override string KeySituation => KeySituations.Tank;

    public override string Tip => TipType.Tank;

    protected override bool HasRecoil => true;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Tank;

    public override void PostResolved()
    {
        base.PostResolved();
        ReadOption();
        // The option may have been changed in the pause.
        canvasManager.AddListener<PauseDeactivateEvent>(_ => ReadOption(), EventContextType.Scene);
    }

    protected override void BeginDrive()
    {
        base.BeginDrive();
        // It drives along its hull, so whoever came from the front must not see it come at him.
        if (!IsHimself) Camera.ResetCameraToDefaultPosition();
    }

    protected override void Recoil(Vector3 turn)
    {
        base.Recoil(turn);
        Hero.Animator.Pull(RecoilHash);
    }

    protected override DriverInput ReadInput()
    {
        var move = Inputs.Move;
        if (move == Vector2.Zero) return default;
        if (isInputsAboutCamera) return new(Toward(Camera.GetGameCameraForward(), move));
        if (move.Y == 0) move.Y = Driver.CarSpeed < TurningSpeed ? 1 : 0;
        return new(move);
    }

    /// <summary>Steers to where the stick points, as the camera sees it.</summary>
    private Vector2 Toward(Vector3 ahead, Vector2 stick)
    {
        ahead = ahead.Flat().Unit();
        var way = ahead * stick.Y + Vector3.Cross(Vector3.UnitY, ahead) * stick.X;
        float turn = Vectors.SignedAngle(Vehicle.Transform.Forward.Flat(), way, Vector3.UnitY), push = MathF.Min(1, stick.Length());
        const float fullLock = 30;
        return MathF.Abs(turn) < BackwardsFrom
            ? new(Math.Clamp(turn / fullLock, -1, 1), push)
            : new(Math.Clamp((turn - MathF.CopySign(180, turn)) / -fullLock, -1, 1), -push);
    }

    private void ReadOption() => isInputsAboutCamera = preferenceManager.LoadValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, false);
}
