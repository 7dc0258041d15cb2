using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

public interface ITreadmillObject : IAdditionalActivityObject
{
    Vector3 RunPosition { get; }

    Quaternion RunRotation { get; }

    /// <summary>Lets the belt pass by so many metres.</summary>
    void RollBelt(float metres);

    /// <summary>Lights the belt up for a moment, as long as it is rolled.</summary>
    void FlashBelt();
}

/// <summary>A treadmill. One gets on from any side.</summary>
public sealed class TreadmillObject : ActivityObject, ITreadmillObject
{
    /// <summary>The feet of a runner, seen from the machine.</summary>
    private static readonly Vector3 OnBelt = new(0, 0.172f, -0.05f);

    private const string BeltModel = "city/treadmill_belt";

    /// <summary>Metres of belt that one picture shows.</summary>
    private const float PictureLength = 0.5f;

    /// <summary>Share of its light that the belt loses in a second.</summary>
    private const float FlashFade = 1.6f;

    private float rolled, flash;

    public required ModelRenderer Belt { get; init; }

    public Vector3 RunPosition => Transform.ToWorld(OnBelt);

    public Quaternion RunRotation => Transform.Rotation;

    public void RollBelt(float metres)
    {
        rolled = (rolled - metres / PictureLength) % 1;
        Belt.Values.Set(LookNames.PictureOffset, rolled);
        flash = MathF.Max(0, flash - FlashFade * Clock.Delta);
        Belt.Values.Set(LookNames.Heat, flash);
    }

    public void FlashBelt() => flash = 1;

    /// <summary>Position beside the machine, where one waits for it.</summary>
    public static Vector3 Beside(Standpoint machine) => machine.Position + Vector3.Transform(new(1.2f, 0, 0), machine.Rotation);

    /// <param name="point">Is put where the machine stands.</param>
    public static void AddTo(SceneObject point, Standpoint machine)
    {
        point.Transform.Place(machine.Position, machine.Rotation);
        point.Add(new TreadmillObject
        {
            OfferDescription = new("dumbbell", "Run on the treadmill"), ActivateRadius = 2, VisualTemplate = QuestMarkers.Gym,
            Belt = point.AddChild("Belt").Add(new ModelRenderer { Model = point.World.Models.Get(BeltModel), CastsShadow = false }),
        });
    }
}
