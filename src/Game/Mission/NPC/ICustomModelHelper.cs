using Halyard.Engine.Models;

namespace Halyard.Game.Mission.NPC;

/// <summary>A model that several people share, each with a skin and clothes of his own.</summary>
public interface ICustomModelHelper
{
    IReadOnlyList<NPCPlaceholder> Placeholders { get; }

    void SetSkinMaterial(Material material);

    /// <summary>The model's own materials come back.</summary>
    void ResetSkinMaterial();
}
