using Halyard.Engine.Content;
using Halyard.Engine.Models;

namespace Halyard.Engine.Particles;

/// <summary>Finds the picture that a value of an effect's file names, or complains at that value.</summary>
public delegate Image? ImageFinder(DataValue name, ImageUse use);
