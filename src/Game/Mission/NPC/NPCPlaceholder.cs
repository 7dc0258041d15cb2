using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.NPC;

/// <summary>Where a person wears something: what is stiff hangs on the transform, what bends is shown by the renderer.</summary>
public sealed record NPCPlaceholder(NPCSlot Slot, Transform? Transform, ModelRenderer? SkinnedMesh);
