/*
 * Lays one material over all material slots of the figure's models, or passes null through the
 * same path to end that.
 */
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.NPC;

public sealed class CustomNPCModelHelper : ModelHelper, ICustomModelHelper
{
    public IReadOnlyList<NPCPlaceholder> Placeholders { get; init; } = [];

    public void SetSkinMaterial(Material material) => Cover(material);

    public void ResetSkinMaterial() => Cover(null);

    private void Cover(Material? material)
    {
        foreach (var renderer in Renderers)
        {
            // A renderer without a model is passed over, and the material is not kept for it.
            if (renderer is not ModelRenderer { Model: { } model } figure) continue;
            for (int slot = 0; slot < model.Materials.Length; slot++) figure.Replace(slot, material);
        }
    }
}
