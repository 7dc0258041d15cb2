using Halyard.Engine.Scenes;

namespace Halyard.Game.Launch;

/// <summary>A way to enter the game, chosen by name.</summary>
public sealed record GameMode(string Name, SceneBlueprint Scene);
