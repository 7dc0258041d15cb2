namespace Halyard.Game.Content;

/// <summary>A record that can be shown by itself, as a model without logic.</summary>
public interface IPreviewItem : IInfo
{
    /// <summary>Out of content/models; empty where it has none.</summary>
    string GetPreviewModel();
}
