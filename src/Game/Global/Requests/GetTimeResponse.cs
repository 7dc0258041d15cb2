namespace Halyard.Game.Global.Requests;

/// <summary>The response to a request for the server's time.</summary>
/// <param name="HttpCode">200 is good.</param>
/// <param name="Message">Milliseconds since the beginning of 1970, UTC.</param>
/// <param name="ErrorMessage">What went wrong, if anything.</param>
public readonly record struct GetTimeResponse(int HttpCode, long Message, string ErrorMessage = "")
{
    /// <summary>The largest valid time, at the end of the year 9999.</summary>
    private const long LastMessage = 253_402_300_799_999;

    public bool IsOk => HttpCode == 200 && Message is > 0 and <= LastMessage;
    public DateTime DateTimeUTC => DateTime.UnixEpoch.AddMilliseconds(Message);
}
