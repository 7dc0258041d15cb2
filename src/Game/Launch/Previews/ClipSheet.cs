/*
 * Poses a row of people at successive moments of an animation when the console command "clip" asks
 * for it. People are added first, each with a moment index, and get an animator whose pace is 0,
 * so that it holds the progress at which it is told to play. The command chooses between a clip, a
 * state and a robot's change by its words. Each path gives the same animators another machine and
 * derives each one's progress from its moment.
 */
using System.Globalization;
using Halyard.Engine.Animation;
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Launch.Previews;

/// <summary>Freezes people at moments of a clip or of a state, which a command chooses.</summary>
internal sealed class ClipSheet : Component
{
    public const int Moments = 6;

    private readonly List<(Animator Animator, int Moment)> people = [];
    private ClipCommand command = null!;

    /// <summary>Largest height of a robot on a sheet that is made for people, in metres; its vehicle is long.</summary>
    private const float RobotHeight = 1.3f;

    public void Add(SceneObject person, int moment)
    {
        person.Add(new ModelRenderer { Model = person.World.Models.Get("people/hero") });
        people.Add((person.Add(new Animator { Pace = 0 }), moment));
        person.Add(new ShapeChange());
    }

    protected override void OnCreate()
    {
        command = new(this);
        World.Commands.Add(command);
    }

    protected override void OnDestroy() => World.Commands.Remove(command);

    private void ShowClip(string name)
    {
        var machine = World.Animation.GetMachine("people/preview");
        if (machine.Clips.Find(name) is not { } clip)
            throw new CommandException($"There is no clip \"{name}\". Known are: {string.Join(", ", machine.Clips.All.Select(known => known.Name))}.");
        foreach (var (animator, moment) in people)
        {
            animator.Machine = machine;
            animator.SetClip("PreviewAnimation", name);
            // A loop's end looks like its start, so its moments divide by 6 and the last shows
            // 5/6. A clip that ends divides by 5, so that the last person shows the final pose at
            // exactly 1.
            animator.Play("Preview", progress: clip.Loops ? moment / (float)Moments : moment / (Moments - 1f));
        }
    }

    private void ShowState(string name, CommandWords words)
    {
        var machine = World.Animation.GetMachine("people/on-foot");
        if (!machine.HasState(name)) throw new CommandException($"People on foot have no state \"{name}\".");
        foreach (var (animator, moment) in people)
        {
            animator.Machine = machine;
            // Word 0 is the state's name, so the parameters start at 1. "Forward=0.7" splits into
            // the parameter and its value.
            for (int i = 1; i < words.Count; i++)
            {
                string[] sides = words[i].Split('=');
                if (sides.Length != 2 || !machine.HasParameter(sides[0])) throw new CommandException($"\"{words[i]}\" sets no parameter.");
                animator.Set(sides[0], float.Parse(sides[1], CultureInfo.InvariantCulture));
            }
            animator.Play(name, progress: moment / (float)Moments);
        }
    }

    private void ShowChange(string robot)
    {
        foreach (var (animator, moment) in people)
        {
            animator.Renderer!.Model = World.Models.Get("robots/" + robot);
            // Scales evenly until the model is as high as RobotHeight: one of 2.6 m gets 0.5.
            animator.Transform.LocalScale = new(RobotHeight / animator.Renderer.Model.Bounds.Size.Y);
            animator.Machine = World.Animation.GetMachine("robots/change");
            animator.Play("Unfold", progress: moment / (Moments - 1f));
        }
    }

    private sealed class ClipCommand(ClipSheet sheet)
        : Command("clip", "Walk, a state with its parameters, as in Ground Forward=0.7, or change kerbside: six moments of it")
    {
        public override string Run(CommandWords words)
        {
            // A single word is taken for a clip, so a state needs at least one parameter after its
            // name to be reached.
            if (words.Count == 1) sheet.ShowClip(words[0]);
            else if (words[0] == "change") sheet.ShowChange(words[1]);
            else sheet.ShowState(words[0], words);
            return "";
        }
    }
}
