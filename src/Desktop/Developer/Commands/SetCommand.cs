/*
 * Splits off the first word as the property; the whole rest is the value, spaces included.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class SetCommand(Inspector inspector) : Command("set", "[COMPONENT.]PROPERTY VALUE: changes the inspected object")
{
    public override string Run(CommandWords words) => inspector.Set(words[0], words.Text[words[0].Length..].Trim());
}
