namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Controls effects that are visible as long as they exist.</summary>
public sealed class HaloRendererController : BaseVFXRendererController;
