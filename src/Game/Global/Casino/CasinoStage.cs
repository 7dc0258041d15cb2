using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino;

/// <summary>Builds the frame that all screens of the casino share.</summary>
public static class CasinoStage
{
    /// <summary>Veils the room, which still glows through, and returns a centred stage of the reference size with the title in its corner.</summary>
    public static SceneObject AddStage(this SceneObject screen, string titleKey)
    {
        screen.AddBackdrop("Ink", BackdropKind.Veil, thickness: 0.5f).Fill();
        var stage = screen.AddArea("Stage").Place(Spot.Middle, 0, 0, InterfaceSpace.ReferenceWidth, InterfaceSpace.ReferenceHeight).Object;
        stage.Add(new Group());
        Sewing.AreaOf(stage.AddLabel("Title", titleKey, Letters.Title, Palette.Cloth)).Place(Spot.UpperLeft, Metrics.Margin, 32, 1100, 96);
        return stage;
    }

    /// <summary>The row in the upper right corner with the player's money.</summary>
    public static SceneObject AddCorner(this SceneObject stage)
        => stage.AddLine("Corner", spacing: 20, gather: 1).Place(Spot.UpperRight, Metrics.Margin, 50, 640, 60).Object;
}
