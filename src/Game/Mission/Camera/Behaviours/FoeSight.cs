using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Keeps in sight who comes at the hero from some steps off: the camera moves aside until his back does not hide that one, and where a wall leaves it no
/// room for that, he thins out. He also does over his gun while he hides somebody at arm's length, and in a brawl where a wall holds the camera close to him.
/// </summary>
internal sealed class FoeSight
{
    /// <summary>Metres that the camera moves at most, and the time constant with which it does.</summary>
    private const float MostAside = 0.9f, Lag = 0.3f;

    /// <summary>Half the width in metres of a body with its elbows, and of the room that somebody else needs before the hero is solid again.</summary>
    private const float HalfWidth = 0.4f, Clear = 0.6f;

    /// <summary>The same for somebody at arm's length, who is so large in the picture that elbows do not hide him.</summary>
    private const float HalfTrunk = 0.17f, ClearClose = 0.24f;

    /// <summary>
    /// Half the width of a head, its height from the neck, and the height at which the chest of whom he hides is looked for, in metres; at arm's length his
    /// shoulders, since the camera sees those over the hero's.
    /// </summary>
    private const float HalfHead = 0.2f, HeadHeight = 0.28f, Chest = 1.2f, Shoulders = 1.45f;

    /// <summary>Metres between the lines to both up to which the camera stays on its side of the hero.</summary>
    private const float Loyalty = 0.3f;

    /// <summary>Metres from his head within which he fills the picture, the same over his gun, his opacity then, and the seconds in which he thins out.</summary>
    private const float Close = 2.1f, CloseOverGun = 3.2f, Thinnest = 0.48f, ThinningSeconds = 0.25f;

    /// <summary>
    /// Seconds for which he hides somebody before he thins out, those for which he stays thin at most, and those without anybody behind him after which he may
    /// again.
    /// </summary>
    private const float Patience = 0.25f, Glimpse = 0.8f, Pause = 2;

    /// <summary>
    /// Metres within which two are at arm's length, the hero's opacity while he hides such a one, and the seconds without anybody behind him before he is solid
    /// again: in a fight both move to and fro.
    /// </summary>
    private const float ArmsLength = 3, ThinnestClose = 0.6f, Afterglow = 0.2f;

    private float hidingTime, clearTime = Pause;
    private bool isThinClose;

    /// <summary>Seconds for which somebody still counts as right behind him in the picture.</summary>
    private float alignedFor;

    /// <summary>Metres by which the camera stands further to the right.</summary>
    public float Aside { get; private set; }

    /// <summary>The hero's opacity.</summary>
    public float Opacity { get; private set; } = 1;

    /// <summary>Whether somebody at arm's length stands right behind the hero in the picture, so that a higher camera would see his face.</summary>
    public bool IsBehindBack => alignedFor > 0;

    /// <summary>Ends it at once, after a jump to another place.</summary>
    public void Forget() => (Aside, Opacity, hidingTime, clearTime, isThinClose, alignedFor) = (0, 1, 0, Pause, false, 0);

    /// <summary>Moves the camera aside for one step.</summary>
    /// <param name="foe">Metres from the hero to the one who fights him: to the right of the view, and ahead; none without one.</param>
    /// <param name="usual">Metres to the right of the hero at which the camera stands without him.</param>
    /// <param name="distance">Metres from the camera to the hero.</param>
    /// <param name="deltaTime">Length of the step.</param>
    public void Follow(Vector2? foe, float usual, float distance, float deltaTime)
    {
        float goal = 0;
        if (foe is { Y: > 0 } place)
        {
            // All in metres at the hero's distance: where the line to the other one passes him, and how far each metre aside takes it.
            float far = distance + place.Y, gain = place.Y / far, passes = place.X * distance / far + usual * gain;
            float needed = HalfWidth * (1 + distance / far), before = passes + Aside * gain;
            bool isLeft = before < (Aside < 0 ? Loyalty : -Loyalty);
            if (isLeft ? passes > -needed : passes < needed) goal = ((isLeft ? -needed : needed) - passes) / MathF.Max(gain, 0.01f);
        }

        Aside += (Math.Clamp(goal, -MostAside, MostAside) - Aside) * Numbers.Approach(Lag, deltaTime);
    }

    /// <summary>Whether somebody is at arm's length of the hero.</summary>
    public static bool IsClose(Vector3 hero, Vector3 foe) => Vector3.DistanceSquared(hero, foe) < ArmsLength * ArmsLength;

    /// <summary>Lets the hero thin out when he hides somebody from a camera close to him: for a moment, and as long as he does if that one is at arm's length.</summary>
    /// <param name="camera">Where it stands.</param>
    /// <param name="neck">The hero's, which comes down when he ducks.</param>
    /// <param name="foe">Where the one stands whom he fights; none without one, and while the hero moves, as he soon hides him no longer.</param>
    /// <param name="isClose">Whether that one is at arm's length.</param>
    /// <param name="isOverGun">Whether it looks over his gun.</param>
    /// <param name="deltaTime">Length of the step.</param>
    public void Thin(Vector3 camera, Vector3 neck, Vector3? foe, bool isClose, bool isOverGun, float deltaTime)
    {
        var passes = foe is { } place ? Pass(camera, neck, place + Vector3.UnitY * (isClose && !isOverGun ? Shoulders : Chest)) : null;
        float near = !isOverGun ? Close : isClose ? float.PositiveInfinity : CloseOverGun;
        bool hides = passes is { } way && Vector3.Distance(camera, neck) < near && Hides(way, isClose);
        alignedFor = isClose && passes is { } line && line.Flat().Length() < HalfWidth ? Afterglow : alignedFor - deltaTime;
        clearTime = hides ? 0 : clearTime + deltaTime;
        if (hides && !isClose) hidingTime += deltaTime;
        else if (clearTime >= Pause) hidingTime = 0;
        isThinClose = hides ? isClose : isThinClose && clearTime < Afterglow;
        bool isThin = hides && hidingTime is > Patience and < Patience + Glimpse;
        float goal = isThinClose ? ThinnestClose : isThin ? Thinnest : 1;
        Opacity = Numbers.Toward(Opacity, goal, (1 - Thinnest) * deltaTime / ThinningSeconds);
    }

    /// <summary>Where the line of sight to somebody's chest passes the hero's neck, in metres from it; none unless he stands between.</summary>
    private static Vector3? Pass(Vector3 camera, Vector3 neck, Vector3 chest)
    {
        var way = chest - camera;
        float far = way.Flat().Length(), share = far > 0 ? Vector3.Dot((neck - camera).Flat(), way.Flat() / far) / far : 0;
        return share is <= 0 or >= 1 ? null : camera + way * share - neck;
    }

    /// <summary>Whether he stands before somebody's chest in the picture. Over his head and past his cheeks one sees well.</summary>
    private bool Hides(Vector3 passes, bool isClose)
    {
        float half = Opacity < 1 ? isClose ? ClearClose : Clear : isClose ? HalfTrunk : passes.Y > 0 ? HalfHead : HalfWidth;
        return passes.Y < HeadHeight && passes.Flat().Length() < half;
    }
}
