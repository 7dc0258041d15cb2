using System.Collections;
using Halyard.Engine.Development;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Scripting;

/// <summary>A script action that fights with the hero's <see cref="FightingHands"/>, and lets go of all keys however it ends.</summary>
internal abstract class FightingAction(string name, string help) : ScriptAction(name, help), ISubBean
{
    [Inject] private BindoraContext context = null!;

    protected FightingHands Hands => field ??= context.InjectDependenciesTo<FightingHands>();

    public sealed override IEnumerable Play(CommandWords words)
    {
        try
        {
            foreach (object? pause in Fight(words)) yield return pause;
        }
        finally
        {
            Hands.LetGo();
        }
    }

    protected abstract IEnumerable Fight(CommandWords words);
}
