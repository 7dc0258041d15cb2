using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Game.Common;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The cape of a costume: cloth that hangs from the shoulders and lies on back and legs, below whatever is carried there.</summary>
public static class Cape
{
    private const float Length = 1.12f;

    /// <summary>Round the back of the neck from one collarbone to the other, in metres from the chest bone.</summary>
    private static readonly Vector3[] Collar =
        [new(-0.2f, 0.26f, 0.02f), new(-0.145f, 0.282f, -0.085f), new(0, 0.278f, -0.125f), new(0.145f, 0.282f, -0.085f), new(0.2f, 0.26f, 0.02f)];

    /// <summary>The body as the cloth feels it: from bone to bone, so far to the side, and so thick.</summary>
    private static readonly (HumanBone From, HumanBone To, float Aside, float Radius)[] Body =
    [
        (HumanBone.Neck, HumanBone.Hips, -0.07f, 0.15f), (HumanBone.Neck, HumanBone.Hips, 0.07f, 0.15f),
        (HumanBone.LeftUpperLeg, HumanBone.LeftLowerLeg, 0, 0.135f), (HumanBone.RightUpperLeg, HumanBone.RightLowerLeg, 0, 0.135f),
        (HumanBone.LeftLowerLeg, HumanBone.LeftFoot, 0, 0.1f), (HumanBone.RightLowerLeg, HumanBone.RightFoot, 0, 0.1f),
        (HumanBone.LeftUpperArm, HumanBone.LeftLowerArm, 0, 0.07f), (HumanBone.RightUpperArm, HumanBone.RightLowerArm, 0, 0.07f),
        (HumanBone.LeftLowerArm, HumanBone.LeftHand, 0, 0.075f), (HumanBone.RightLowerArm, HumanBone.RightHand, 0, 0.075f),
    ];

    /// <summary>Offset from the wrist to the fingers of the right hand.</summary>
    private static readonly Vector3 Hand = new(0.07f, -0.08f, 0);

    /// <param name="placeholder">Follows the chest.</param>
    /// <param name="wearer">Has the bones that the cape lies on.</param>
    /// <param name="colours">As shown.</param>
    public static ClothGrid AddTo(SceneObject placeholder, Animator wearer, CloakColours colours)
    {
        var thing = placeholder.AddChild("Cape");
        thing.Layer = placeholder.Layer;
        // In menus he only stands, and there may be no ground at all.
        bool isMenu = wearer.Timing == AnimatorTiming.UnscaledFrames;
        var cape = thing.Add(new ClothGrid
        {
            Line = Collar, Length = Length, Colours = (Light(colours.Back), Light(colours.Lining), Light(colours.Hem)),
            IsUnscaled = isMenu, Ground = isMenu ? null : new(MissionLayers.FixedGround(thing.World.Layers), Except: wearer.Object),
        });
        Fit(cape, wearer);
        return cape;
    }

    /// <summary>Fits a cape's colliders to its wearer's body.</summary>
    public static void Fit(ClothGrid cape, Animator wearer)
    {
        cape.Capsules.Clear();
        foreach (var (from, to, aside, radius) in Body)
        {
            var end = to switch { HumanBone.RightHand => Hand, HumanBone.LeftHand => Hand with { X = -Hand.X }, _ => new(aside, 0, 0) };
            cape.Capsules.Add(new(wearer.GetBone(from), new(aside, from == HumanBone.Neck ? -0.13f : 0, 0), wearer.GetBone(to), end, radius));
        }
    }

    private static Vector4 Light(Vector4 shown) => new City.Plan.PaintColour(shown.X, shown.Y, shown.Z).Light;
}
