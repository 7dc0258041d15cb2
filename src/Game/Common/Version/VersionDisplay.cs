using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Version;

/// <summary>Shows the game's version in a label.</summary>
public sealed class VersionDisplay : Component
{
    public required Label VersionLabel { get; init; }

    protected override void OnCreate() => VersionLabel.Text = BuildVersion.Short;
}
