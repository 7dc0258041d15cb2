namespace Halyard.Engine.Picture;

/// <summary>Queue of screenshots that the game asks for. Only the program can draw, so it serves them after the frame.</summary>
public sealed class Album
{
    private readonly Queue<(string File, Action<bool> Done)> wishes = [];

    /// <summary>Folder for the player's screenshots; null in a run that keeps nothing.</summary>
    public string? Folder { get; set; }

    /// <param name="done">Told whether the file was written.</param>
    public void Ask(string file, Action<bool> done) => wishes.Enqueue((file, done));

    public bool TryTakeWish(out (string File, Action<bool> Done) wish) => wishes.TryDequeue(out wish);
}
