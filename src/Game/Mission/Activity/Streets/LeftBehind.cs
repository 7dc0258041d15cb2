using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Fades out what a street scene had brought along, such as an umbrella or pigeons, and then removes it.</summary>
internal sealed class LeftBehind : Component
{
    private const float FadeSeconds = 0.7f;

    private float left = FadeSeconds;

    protected override void OnFrame()
    {
        left -= Clock.Delta;
        Object.Get<ModelRenderer>().Values.Set(LookNames.Colour, new Vector4(1, 1, 1, MathF.Max(left / FadeSeconds, 0)));
        if (left <= 0) Object.Destroy();
    }
}
