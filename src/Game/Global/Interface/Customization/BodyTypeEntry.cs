using Halyard.Game.Content;

namespace Halyard.Game.Global.Interface.Customization;

/// <param name="Icon">Name of an icon.</param>
/// <param name="Title">Key of its text, as is the description.</param>
public sealed record BodyTypeEntry(PersType Type, string Icon, string Title, string Description);
