namespace Halyard.Game.Content;

/// <summary>A record that the shop can show as a model.</summary>
public interface IPreviewItem : IInfo
{
    /// <summary>The model, out of content/models; empty where it has none.</summary>
    string GetPreviewModel();
}
