using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Markers;

/// <summary>Chevrons that light up one after another along the object's z axis, toward the next checkpoint.</summary>
public sealed class QuestTaskArrow : Component, IInitable
{
    private const int Count = 3;
    private const float Size = 2, Spacing = 1.3f;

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
            (chevrons[i].Transform.LocalPosition, chevrons[i].Transform.LocalEuler) = (new(0, 0.15f, (i - 1) * Spacing), new(90, 0, 0));
        }
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < Count; i++) chevrons[i].Colour = Vector4.One with { W = 1 - 0.7f * (float)((Clock.Now + 1 - i / (double)Count) % 1) };
    }
}
