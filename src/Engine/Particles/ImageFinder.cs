using Halyard.Engine.Content;
using Halyard.Engine.Models;

namespace Halyard.Engine.Particles;

/// <summary>Finds the texture that a value of an effect's file names, and reports a fault at that value if there is none.</summary>
public delegate Image? ImageFinder(DataValue name, ImageUse use);
