/*
 * Satisfies the quest list's view interface with nothing beyond what AbsentView does.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Quests;

public sealed class NoQuestList : AbsentView, IQuestContentView;
