namespace Halyard.Game.Global.Requests;

/// <summary>The answer to the question for the server's time.</summary>
/// <param name="HttpCode">200 is good.</param>
/// <param name="Message">Milliseconds since the beginning of 1970, UTC.</param>
/// <param name="ErrorMessage">What went wrong, if anything.</param>
public readonly record struct GetTimeResponse(int HttpCode, long Message, string ErrorMessage = "")
{
    public bool IsOk => HttpCode == 200 && Message > 0;
    public DateTime DateTimeUTC => DateTime.UnixEpoch.AddMilliseconds(Message);
}
