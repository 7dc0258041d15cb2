using System.Text;
using Halyard.Engine.Content;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Quests in the yard: those of content/quests/Yard, and ones that a test writes.</summary>
internal static class QuestYard
{
    /// <summary>A task that goes on for longer than any test.</summary>
    public const string Wait = "{ 'task': 'EmptyWaitTask', 'waitTime': 99 }";

    /// <summary>A task that is a talk of one line.</summary>
    public const string Talk = "{ 'task': 'ShowDialogTask', 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }] }";

    extension(Yard yard)
    {
        public QuestManager Quests => yard.Find<QuestManager>();

        public int Money => yard.Find<IStorageManager>().Money;

        public bool IsPaused => yard.World.Clock.Scale == 0;

        public bool ShowsHud => yard.Find<ICommonGameView>().GetViewObject()!.IsActiveInTree;

        public void Cheat(string line) => yard.World.Commands.Run(line);

        public void In(Action action)
        {
            using var _ = yard.World.Enter();
            action();
        }

        public void Tap(string key)
        {
            yard.Hold(key, 0.05);
            yard.Run(0.05);
        }

        /// <summary>Leaves out the rest of a talk.</summary>
        public void SkipTalk(string key = "Escape")
        {
            yard.Run(0.05);
            yard.Hold(key, 0.8);
            yard.Run(0.05);
        }

        /// <summary>Hits whoever or whatever has that number.</summary>
        public void Strike(int id, float damage, DamageType type = DamageType.Blunt, bool isHero = false)
        {
            int by = isHero ? yard.Player.GetPlayerID() : RuntimeIDUtils.UndefinedID;
            yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = by, Damage = damage, DamageType = type }));
        }

        /// <summary>Starts a quest with these tasks, in which ' stands for a quotation mark.</summary>
        public void Begin(string tasks, string fields = "", string id = "Test")
        {
            var faults = new Faults("quest");
            string json = $"{{ 'titleKey': 'Quests', 'descriptionKey': 'Quests', 'manualActivation': true, 'isRepeatable': true, {fields} 'tasks': [{tasks}] }}";
            var quest = new QuestRecord(id, new(DataValue.Parse(Encoding.UTF8.GetBytes(json.Replace('\'', '"')), faults)));
            yard.In(() => yard.Quests.StartQuest(quest));
            Assert.Empty(faults.All);
        }

        /// <summary>Collects whether each quest that ends from now on was completed.</summary>
        public List<bool> Ends()
        {
            List<bool> ends = [];
            yard.In(() => ((IQuestManager)yard.Quests).AddListener<QuestEvent>(end => ends.Add(end.IsCompleted), EventContextType.Scene));
            return ends;
        }
    }
}
