using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;

namespace Halyard.Engine.Animation;

/// <summary>
/// Procedural secondary animation of people near the camera: they blink, breathe harder after a run, move their mouths while talking, and look at
/// what is near and loud. The game's pose callback may turn the head elsewhere.
/// </summary>
public sealed class Liveliness
{
    private const float BlinkSeconds = 0.16f, ExpressionTime = 0.12f, GazeTime = 0.18f, Hearing = 0.04f, Sight = 5;

    /// <summary>
    /// The bearing that goes with a feeling, in degrees: the head nods and leans aside, the neck leans forward, the shoulders rise. The sad hang their
    /// heads, the worried shrink back, and the angry thrust their chins forward.
    /// </summary>
    private static readonly Vector4 Glad = new(-5, 5, -2, 2), Sad = new(13, 5, 9, -8), Worried = new(-3, -10, -7, 15), Angry = new(8, 0, 15, 7);

    private Model? model;
    private int blink, mouth, smile, browsUp, browsDown;
    private uint chance;
    private float untilBlink = 1;
    private float untilChoice;
    private float talk;
    private Expression shown;
    private Vector4 bearing;
    private float time;
    private float effort;
    private float breath;
    private Vector3 gaze;
    private float gazeWeight;
    private Vector3 target;
    private bool hasTarget;
    private bool heard;

    /// <summary>False while the person is asleep, unconscious or dead: the eyes are closed.</summary>
    public bool IsAwake { get; set; } = true;

    public bool IsTalking { get; set; }

    /// <summary>Whether the person looks around without being told.</summary>
    public bool LooksAround { get; set; } = true;

    /// <summary>Fixed point of the gaze, such as the face of somebody spoken to.</summary>
    public Vector3? Focus { get; set; }

    public Expression Expression { get; set; }

    internal void Apply(Animator animator, float delta)
    {
        if (chance == 0) chance = (uint)animator.Id * 2654435761 | 1;
        time += delta;
        MoveFace(animator, delta);
        if (!IsAwake || animator.Skeleton!.Find(HumanBone.Head) < 0) return;
        Breathe(animator, delta);
        RaiseShoulders(animator.Skeleton);
        Look(animator, delta);
    }

    /// <summary>Turns the head as the feeling has it, from wherever it looks.</summary>
    internal void BearHead(Skeleton skeleton)
    {
        int neck = skeleton.Find(HumanBone.Neck), head = skeleton.Find(HumanBone.Head);
        if (!IsAwake || neck < 0 || head < 0 || bearing == default) return;
        var sight = skeleton.Turns[head];
        skeleton.SetTurn(neck, Rotations.About(Vector3.UnitX, bearing.Z) * skeleton.Turns[neck]);
        skeleton.SetTurn(head, sight * Rotations.Euler(bearing.X, 0, bearing.Y));
    }

    /// <summary>The arms hang as before.</summary>
    private void RaiseShoulders(Skeleton skeleton)
    {
        if (bearing.W == 0) return;
        for (int side = 0; side < 2; side++)
        {
            int shoulder = skeleton.Find(HumanBone.LeftShoulder + side), arm = skeleton.Find(HumanBone.LeftUpperArm + side);
            if (shoulder < 0 || arm < 0) continue;
            var turn = skeleton.Turns[arm];
            float up = skeleton.Places[arm].X > skeleton.Places[shoulder].X ? bearing.W : -bearing.W;
            skeleton.SetTurn(shoulder, Rotations.About(Vector3.UnitZ, up) * skeleton.Turns[shoulder]);
            skeleton.SetTurn(arm, turn);
        }
    }

    /// <summary>A random number from a source of its own, because what can be seen must not change what happens.</summary>
    private float Chance(float least, float most)
    {
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        return least + (most - least) * (chance / (float)uint.MaxValue);
    }

    private void MoveFace(Animator animator, float delta)
    {
        var renderer = animator.Renderer!;
        if (model != renderer.Model) FindShapes(renderer.Model!);
        if (blink < 0) return;
        if (renderer.Shapes.Length <= browsDown) renderer.Shapes = new float[browsDown + 1];

        untilBlink -= delta;
        if (untilBlink < -BlinkSeconds) untilBlink = Chance(2.5f, 6);
        float lid = untilBlink < 0 ? MathF.Sin(MathF.PI * -untilBlink / BlinkSeconds) : 0;
        // Syllables are not regular: two rhythms that never meet.
        float open = IsTalking ? MathF.Abs(MathF.Sin(time * 9.3f) * MathF.Sin(time * 5.7f + 1)) : 0;
        talk += (open - talk) * Numbers.Approach(0.04f, delta);

        shown = Expression.Lerp(shown, Expression, Numbers.Approach(ExpressionTime, delta));
        float anger = Exaggerate(shown.Anger), calm = 1 - anger, joy = Exaggerate(shown.Mood) * calm, sorrow = Exaggerate(-shown.Mood) * calm;
        float worry = Exaggerate(shown.Worry) * calm, fatigue = Math.Clamp(effort * 2 - 1, 0, 1);
        bearing = joy * Glad + sorrow * Sad + worry * Worried + anger * Angry;
        var shapes = renderer.Shapes;
        // Below 0 a smile is a drooping mouth, an angry brow a worried one, and a blink a stare.
        shapes[smile] = -0.3f + 1.7f * joy - 1.5f * sorrow - 0.8f * worry - 1.2f * anger;
        shapes[browsDown] = 1.7f * anger - 1.7f * sorrow - 1.5f * worry;
        shapes[browsUp] = MathF.Max(0.9f * worry + 0.5f * joy - 0.3f * anger, hasTarget && IsAwake ? 0.4f * gazeWeight * calm : 0);
        float lids = MathF.Max(0.4f * sorrow + 0.3f * anger + 0.15f * joy, 0.45f * fatigue) - 0.35f * worry;
        shapes[blink] = IsAwake ? lids + (1 - lids) * lid : 1;
        shapes[mouth] = MathF.Max(talk, MathF.Max(0.35f * worry, Math.Clamp(effort - 0.5f, 0, 0.35f)));
    }

    /// <summary>Half a feeling shows as three quarters of it, for a face is small in most pictures.</summary>
    private static float Exaggerate(float feeling) => Math.Clamp(feeling, 0, 1) is var share ? share * (2 - share) : 0;

    private void FindShapes(Model newModel)
    {
        model = newModel;
        var shapes = newModel.Shapes;
        blink = Array.FindIndex(shapes, shape => shape.Name == "Blink");
        mouth = Array.FindIndex(shapes, shape => shape.Name == "MouthOpen");
        smile = Array.FindIndex(shapes, shape => shape.Name == "Smile");
        browsUp = Array.FindIndex(shapes, shape => shape.Name == "BrowsUp");
        browsDown = Array.FindIndex(shapes, shape => shape.Name == "BrowsDown");
        if (mouth < 0 || smile < 0 || browsUp < 0 || browsDown < 0) blink = -1;
    }

    private void Breathe(Animator animator, float delta)
    {
        float speed = animator.Speed.Length();
        // It takes a while to get out of breath, and longer to get it back.
        effort += (Math.Clamp((speed - 2) / 6, 0, 1) - effort) * Numbers.Approach(speed > 2 ? 8 : 14, delta);
        breath += delta * (0.25f + 0.6f * effort);
        var skeleton = animator.Skeleton!;
        int chest = skeleton.Find(HumanBone.Chest);
        if (chest < 0 || speed > 2) return;
        float lift = MathF.Sin(breath * 2 * MathF.PI) * (0.4f + 3.5f * effort);
        skeleton.SetTurn(chest, Rotations.About(Vector3.UnitX, -lift) * skeleton.Turns[chest]);
    }

    private void Look(Animator animator, float delta)
    {
        var head = animator.FindHead()!.Value;
        bool hears = animator.World.Animation.Attention.FindLoudest(head, out var noise) > Hearing;
        // A new noise turns the head after a short moment of surprise.
        if (hears && !heard) untilChoice = Chance(0.1f, 0.35f);
        heard = hears;
        untilChoice -= delta;
        if (Focus is { } focus)
        {
            if (gazeWeight < 0.05f) gaze = focus;
            (target, hasTarget, untilChoice) = (focus, true, 0);
        }
        else if (untilChoice < 0)
        {
            untilChoice = Chance(0.8f, 2.5f);
            hasTarget = LooksAround && Choose(animator, head, hears ? noise : null);
        }
        gazeWeight += ((hasTarget && (LooksAround || Focus != null) ? 1 : 0) - gazeWeight) * Numbers.Approach(GazeTime, delta);
        if (gazeWeight < 0.01f) return;
        gaze = Vector3.Lerp(gaze, target, Numbers.Approach(GazeTime, delta));
        animator.Goals.LookAt(gaze, gazeWeight * 0.85f, gazeWeight * 0.15f);
    }

    /// <summary>Picks the next thing to look at: a noise first, then a person nearby, now and then nothing at all.</summary>
    private bool Choose(Animator animator, Vector3 head, Vector3? noise)
    {
        var place = noise ?? default;
        if (noise == null && (Chance(0, 1) < 0.35f || !animator.World.Animation.FindNeighbour(animator, Sight, out place))) return false;
        // Nobody looks over the shoulder for long.
        if (Vector3.Dot((place - head).Unit(), animator.Transform.Forward) < -0.2f) return false;
        if (gazeWeight < 0.05f) gaze = head + animator.Transform.Forward * Vector3.Distance(place, head);
        target = place;
        return true;
    }
}
