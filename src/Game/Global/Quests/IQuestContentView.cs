/*
 * Marks the view of the quest list for injection, adding nothing to IView.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Quests;

public interface IQuestContentView : IView;
