/*
 * Flips the same flag as F4; the empty answer leaves no line in the console.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class FlyCommand(FreeCamera camera) : Command("fly", "leaves the hero behind with a free camera, or comes back (F4)")
{
    public override string Run(CommandWords words)
    {
        camera.IsFlying = !camera.IsFlying;
        return "";
    }
}
