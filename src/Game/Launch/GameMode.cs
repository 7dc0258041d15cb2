using Halyard.Engine.Scenes;

namespace Halyard.Game.Launch;

/// <summary>A scene in which the game can start, chosen by name.</summary>
public sealed record GameMode(string Name, SceneBlueprint Scene);
