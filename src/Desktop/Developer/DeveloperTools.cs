/*
 * Ties the tools to the session and decides whether the game may advance. LetsPass runs before
 * each game frame: it handles the keys, moves the free camera, chooses who gets the input next,
 * and holds or steps the game. Draw then paints whatever is switched on, at the size last given to
 * Prepare. Keys and console commands change the same flags, so both ways always agree. Enter must
 * come first, as LetsPass and Draw use the world it sets.
 */
using Halyard.Desktop.Developer.Commands;
using Halyard.Desktop.Screen;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Time;
using SkiaSharp;

namespace Halyard.Desktop.Developer;

/// <summary>The developer tools: console, frame graph, inspector, drawn colliders, free camera, pause and single step.</summary>
internal sealed class DeveloperTools : IScreenLayer
{
    private readonly Session session;
    private readonly OverlayPaper paper = new();
    private readonly ConsolePanel console = new();
    private readonly ColliderDrawing colliders = new();
    private readonly Inspector inspector = new();
    private readonly FreeCamera camera = new();
    private World world = null!;
    /// <summary>
    /// Steps still to be made while halted; LetsPass takes one off for each frame it lets through.
    /// </summary>
    private int steps;
    private int width;
    private int height;

    public DeveloperTools(Session session) => this.session = session;

    /// <summary>Whether the game is paused until it is resumed, or advanced by single steps.</summary>
    public bool IsHalted { get; set; }

    public bool ShowsGraph { get; set; }

    public bool ShowsColliders { get; set; }

    /// <summary>Attaches the tools to a new world.</summary>
    public void Enter(World entered)
    {
        world = entered;
        console.Enter(world);
        camera.Enter(world);
        inspector.Enter(world);
        // Made again for each world, because they are added to that world's own list, while the
        // tools they act on stay the same.
        Command[] commands =
        [
            new HelpCommand(world.Commands), new HaltCommand(this), new StepCommand(this), new ShowCommand(this),
            new FlyCommand(camera), new InspectCommand(inspector), new SetCommand(inspector), new ShadersCommand(session), new ReloadCommand(session),
        ];
        foreach (var command in commands) world.Commands.Add(command);
    }

    public void StepOnce(int count = 1)
    {
        IsHalted = true;
        // Adds up, so quick presses of F6 aren't lost. A count of 5 is spread over five calls of
        // LetsPass.
        steps += count;
    }

    /// <summary>Called before each frame of the game. False when it is paused.</summary>
    public bool LetsPass(ref double seconds)
    {
        // Kept in a local, since all tools must read the input that was active in this frame, even
        // though another may be chosen below.
        var input = session.Devices.Input;
        Listen(input);
        console.Listen(input);
        // Gets the real length of the frame, before a single step replaces it, so the camera also
        // flies while the game is halted.
        camera.Fly(input, (float)seconds);
        // The world's input is left alone here, because the game has yet to read it if this frame
        // goes through.
        if (input != world.Input) input.EndFrame();
        // The console comes before the camera, and the camera before the hero. The choice counts
        // from the next call on.
        session.Devices.Input = console.IsOpen ? console.Input : camera.IsFlying ? camera.Input : world.Input;

        if (!IsHalted) return true;
        if (steps == 0)
        {
            // No game frame follows that could use these presses; left standing, the F5 that
            // halted the game could count again at the next call.
            world.Input.EndFrame();
            return false;
        }
        steps--;
        // The length of one physics step, however long the real frame took, so that each step
        // advances the game equally.
        seconds = Clock.Step;
        return true;
    }

    public void Prepare(int width, int height) => (this.width, this.height) = (width, height);

    public void Draw()
    {
        // Spares the canvas when there is nothing to show. Whatever is painted below needs its
        // condition here too, or it stays invisible while all else is off.
        if (!console.IsOpen && !ShowsGraph && !ShowsColliders && inspector.Chosen == null && !IsHalted) return;
        paper.Begin(session.Canvas.Begin(width, height), width, height);
        // Painted first, so that the console, graph and inspector lie over the lines.
        if (ShowsColliders) colliders.Paint(paper, world);
        console.Paint(paper);
        if (ShowsGraph) FrameGraph.Paint(paper, world.Times);
        inspector.Paint(paper);
        if (IsHalted) paper.Write("HALTED · F6 steps · F5 goes on", paper.Width / 2 - 90, 20, SKColors.Orange);
        session.Canvas.End();
    }

    /// <summary>Only the console has anything to let go: the tools outlive the worlds that they work on, and the window outlives the tools.</summary>
    public void Dispose() => console.Leave();

    /// <summary>
    /// Works on whichever input is active, so these keys also act while the console is open or the
    /// camera flies.
    /// </summary>
    private void Listen(InputState input)
    {
        if (input.WasPressed(Button.Grave)) console.IsOpen = !console.IsOpen;
        if (input.WasPressed(Button.F1)) ShowsGraph = !ShowsGraph;
        if (input.WasPressed(Button.F2)) inspector.Pick();
        if (input.WasPressed(Button.F3)) ShowsColliders = !ShowsColliders;
        if (input.WasPressed(Button.F4)) camera.IsFlying = !camera.IsFlying;
        if (input.WasPressed(Button.F5)) IsHalted = !IsHalted;
        if (input.WasPressed(Button.F6)) StepOnce();
        if (input.IsHeld(Button.Ctrl) && input.WasPressed(Button.R)) session.Restart();
    }
}
