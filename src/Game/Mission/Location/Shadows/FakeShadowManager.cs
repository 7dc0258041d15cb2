using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Location.Shadows;

[Singleton]
public sealed class FakeShadowManager : Component, IFakeShadowManager, IPostResolved
{
    public const int MaxShadows = 50;

    /// <summary>Seconds that a shadow outlives the last request.</summary>
    public const float ShadowLifeTime = 0.2f;

    /// <summary>
    /// Heights in metres: the ground is looked for from so far above the owner, over this length, and the spot lies so far above it.
    /// </summary>
    private const float CastOffset = 1, RayLength = 2, OffsetShadow = 0.05f;

    /// <summary>Shares of the rest of the way that a shadow turns in a second.</summary>
    private const float ShadowRotationSpeed = 7, ShadowAlphaSpeed = 10;

    private const float CameraFadeDistance = 35;

    /// <summary>Distance to the camera in metres from which the ground below a shadow is only looked for every few frames, and how many.</summary>
    private const float FarFromCamera = 6;
    private const int FramesOfFar = 3;

    /// <summary>Cells of the picture across and down.</summary>
    private const int SheetSide = 3;

    /// <summary>How far up the normal of the ground points at least, where it shows a shadow.</summary>
    private const float DotFadeMin = 0.7f;

    private static readonly Template Spot
        = new("Shadow", spot => spot.Add(new SpriteRenderer { Facing = SpriteFacing.Fixed, Softness = 0, Order = -1 }));

    private readonly List<ShadowContainer> shadows = new(MaxShadows);

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private LayerMask castMask;

    /// <summary>Has a cell for each <see cref="ShadowPrototype"/>, in their order. One picture for all is drawn in one call.</summary>
    private Image? shadowsImage;

    private record struct ShadowContainer(
        int Id, SpriteRenderer Render, FakeShadowRuntimeData Data, FakeShadowSettings Settings, double LastUpdatedTime, float LastAlpha, Hit Ground);

    public void PostResolved()
    {
        castMask = MissionLayers.Cover(World.Layers);
        shadowsImage = World.Effects.GetPicture("shadows");
    }

    public void DrawShadow(int id, in FakeShadowRuntimeData runtimeData, in FakeShadowSettings settings)
    {
        for (int i = 0; i < shadows.Count; i++)
        {
            if (shadows[i].Id != id) continue;
            shadows[i] = shadows[i] with { Data = runtimeData, Settings = settings, LastUpdatedTime = Clock.Now };
            return;
        }
        if (shadows.Count == MaxShadows) return;
        var render = poolManager.GetFromPool<SpriteRenderer>(Spot, runtimeData.TargetPos, runtimeData.TargetRot * Rotations.Euler(90, 0, 0));
        render.Colour = Vector4.Zero;
        shadows.Add(new(id, render, runtimeData, settings, Clock.Now, LastAlpha: 0, default));
    }

    protected override void OnLateFrame()
    {
        for (int i = shadows.Count - 1; i >= 0; i--)
        {
            var shadow = shadows[i];
            // Time stands still in a film, and whoever was removed just before it would leave his shadow there.
            if (Clock.Now - shadow.LastUpdatedTime <= ShadowLifeTime && shadow.Data.Target is not ({ IsAlive: false } or { IsActiveInTree: false }))
            {
                var ground = FindGround(shadow);
                shadows[i] = shadow with { LastAlpha = Lay(shadow, ground), Ground = ground };
                continue;
            }
            poolManager.ReturnToPool(shadow.Render);
            shadows.RemoveAt(i);
        }
    }

    /// <summary>Finds the ground below the owner. Far from the camera that of the last frames goes on as a plane.</summary>
    private Hit FindGround(in ShadowContainer shadow)
    {
        var (data, known) = (shadow.Data, shadow.Ground);
        var from = data.TargetPos + Vector3.Transform(shadow.Settings.Offset, data.TargetRot) + Vector3.UnitY * CastOffset;
        bool isDue = (Clock.Frame + shadow.Id) % FramesOfFar == 0 || !known.Found || known.Normal.Y < DotFadeMin
            || Vector3.Distance(from, cameraManager.GetGameCameraPosition()) < FarFromCamera;
        if (isDue) return World.Physics.Ray(from, -Vector3.UnitY, RayLength, new(castMask, Except: data.Target));
        float depth = Vector3.Dot(from - known.Point, known.Normal) / known.Normal.Y;
        return known with { Distance = depth, Point = from - Vector3.UnitY * depth };
    }

    /// <summary>Puts a spot on the ground below its owner and answers how dark it is now.</summary>
    private float Lay(in ShadowContainer shadow, in Hit ground)
    {
        var (render, data, settings) = (shadow.Render, shadow.Data, shadow.Settings);
        render.IsEnabled = ground.Found;
        if (!ground.Found) return 0;

        var turn = Numbers.Slerp(render.Transform.Rotation, Rotations.Look(-ground.Normal, data.TargetForward), Clock.Delta * ShadowRotationSpeed);
        render.Transform.Place(ground.Point + Vector3.UnitY * OffsetShadow, turn);
        render.Transform.LocalScale = settings.Scale;
        (render.Image, render.Piece, render.Owner) = (shadowsImage, PieceOf(settings.Prototype), data.Target);
        float alpha = Numbers.Lerp(shadow.LastAlpha, DarknessOn(ground, settings), Clock.Delta * ShadowAlphaSpeed);
        render.Colour = new(0, 0, 0, alpha);
        return alpha;
    }

    private static Vector4 PieceOf(ShadowPrototype prototype)
    {
        const float share = 1f / SheetSide;
        return new((int)prototype % SheetSide * share, (int)prototype / SheetSide * share, share, share);
    }

    private float DarknessOn(in Hit ground, in FakeShadowSettings settings)
    {
        float bySlope = Numbers.InverseLerp(DotFadeMin, 1, ground.Normal.Y), byHeight = Numbers.InverseLerp(RayLength, CastOffset, ground.Distance);
        float darkness = Math.Min(settings.MaxAlpha, Math.Min(bySlope, byHeight));
        if (!settings.FadeByCameraDistance) return darkness;
        return Math.Min(darkness, Vector3.Distance(cameraManager.GetGameCameraPosition(), ground.Point) / CameraFadeDistance);
    }
}
