/*
 * Meets ICraftView wholly through what it inherits from AbsentView.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Craft;

public sealed class NoCraft : AbsentView, ICraftView;
