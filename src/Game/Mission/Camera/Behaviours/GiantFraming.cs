using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>Draws the camera back and tilts it up until a giant whom the hero fights hand to hand is in the picture from head to foot.</summary>
internal sealed class GiantFraming
{
    /// <summary>Metres of height from which on somebody is a giant, and those between him and the hero within which he needs more room.</summary>
    private const float Giant = 2.5f, Near = 9;

    /// <summary>Seconds in which the composition comes and goes, and those for which it stays between two blows.</summary>
    private const float FadeSeconds = 0.9f, Memory = 3;

    /// <summary>Metres back for each metre by which he is taller than a man.</summary>
    private const float BackPerHeight = 1.05f, Man = 1.8f;

    /// <summary>Degrees above the middle of the picture that his head may have, and below it those of the hero's feet.</summary>
    private const float Highest = 19, Lowest = 18;

    /// <summary>
    /// Degrees up that the player can look past the hero, and the time constant with which the view comes down to that. From so far behind a steeper one would
    /// lead through the ground, and the camera would come so close that the hero is below the picture.
    /// </summary>
    private const float SteepestLook = 7, LookLag = 0.2f;

    private Vector3 feet;
    private float height, share, sinceFight = float.PositiveInfinity;
    private bool isNamed;

    /// <summary>Metres that the camera draws back.</summary>
    public float Back => Shown * (height - Man) * BackPerHeight;

    private float Shown => Numbers.SmoothStep(0, 1, share);

    /// <summary>Names somebody large for the next camera step.</summary>
    public void Show(Vector3 place, float size)
    {
        if (size >= Giant) (feet, height, isNamed) = (place, size, true);
    }

    /// <summary>Ends it at once, after a jump to another place.</summary>
    public void Forget() => (share, sinceFight) = (0, float.PositiveInfinity);

    /// <param name="hero">Where he stands.</param>
    /// <param name="fights">Whether he fights hand to hand. Whoever has a gun aims by himself.</param>
    /// <param name="deltaTime">Length of the camera step.</param>
    public void Follow(Vector3 hero, bool fights, float deltaTime)
    {
        sinceFight = fights ? 0 : sinceFight + deltaTime;
        bool isWanted = isNamed && sinceFight < Memory && Vector3.Distance(hero, feet) < Near;
        share = Numbers.Toward(share, isWanted ? 1 : 0, deltaTime / FadeSeconds);
        isNamed = false;
    }

    /// <summary>Degrees by which the player's view has to come down in this step.</summary>
    /// <param name="up">Degrees up at which he looks.</param>
    /// <param name="deltaTime">Length of the camera step.</param>
    public float Lower(float up, float deltaTime) => MathF.Max(0, up - SteepestLook) * Shown * Numbers.Approach(LookLag, deltaTime);

    /// <summary>Raises the view toward his head, as far as the hero keeps his feet in the picture.</summary>
    public Quaternion Tilt(CameraPosture camera, Vector3 hero)
    {
        if (share == 0) return camera.Rotation;
        float missing = MathF.Min(HeightOf(feet + Vector3.UnitY * height) - Highest, HeightOf(hero) + Lowest);
        return missing > 0 ? camera.Rotation * Rotations.Euler(-missing * Shown, 0, 0) : camera.Rotation;

        float HeightOf(Vector3 point)
        {
            var local = Vector3.Transform(point - camera.Position, Quaternion.Conjugate(camera.Rotation));
            return float.RadiansToDegrees(MathF.Atan2(local.Y, MathF.Max(local.Z, 0.1f)));
        }
    }
}
