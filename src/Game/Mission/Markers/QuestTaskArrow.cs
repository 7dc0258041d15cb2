using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Markers;

/// <summary>
/// Chevrons that light up one after another along the object's z axis, toward the next checkpoint. They stand upright as at a sharp bend: whoever has to turn
/// there sees from afar which way.
/// </summary>
public sealed class QuestTaskArrow : Component, IInitable
{
    private const int Count = 3;
    private const float Size = 3.2f, Spacing = 2.4f;

    /// <summary>Metres from the eye between which they fade: whoever is that close looks for the way out of the bend.</summary>
    private const float Gone = 9, Faded = 20;

    /// <summary>Turns the top of a picture along the z axis, and its face to the side.</summary>
    private static readonly Quaternion Upright
        = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    private readonly SpriteRenderer[] chevrons = new SpriteRenderer[Count];

    public void SetArrowPosition(Vector3 position, Quaternion rotation) => Transform.Place(position, rotation);

    public void SetArrowScale(Vector3 localScale) => Transform.LocalScale = localScale;

    public void Init() { }

    public void DeInit() => SetArrowScale(Vector3.One);

    protected override void OnCreate()
    {
        for (int i = 0; i < Count; i++)
        {
            chevrons[i] = Object.AddChild("Chevron").Add(new SpriteRenderer
            {
                Image = MarkerPictures.Of(World).Chevron(Palette.Amber), Size = new(Size), Facing = SpriteFacing.Fixed, Softness = 0,
            });
            (chevrons[i].Transform.LocalPosition, chevrons[i].Transform.LocalRotation) = (Vector3.UnitZ * ((i - 1) * Spacing), Upright);
        }
    }

    protected override void OnFrame()
    {
        var eye = World.Picture.MainEye?.Transform.Position;
        float seen = eye is { } from ? Numbers.InverseLerp(Gone, Faded, Vector3.Distance(from, Transform.Position)) : 1;
        for (int i = 0; i < Count; i++)
            chevrons[i].Colour = Vector4.One with { W = seen * (1 - 0.7f * (float)((Clock.Now + 1 - i / (double)Count) % 1)) };
    }
}
