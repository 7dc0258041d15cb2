namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>For what is seen as long as it exists.</summary>
public sealed class HaloRendererController : BaseVFXRendererController;
