using System.Net;
using System.Text.Json;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Threads;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Requests;

/// <summary>
/// Sends requests to the game's server. Each gets exactly one response, and nothing else has to wait for it. Without an address the device's clock
/// replaces the server.
/// </summary>
[Singleton]
public sealed class RequestManager : Component, IRequestManager, IPostResolved
{
    private const string GetTimePath = "getTime_1_0", AuthTokenName = "Auth-Token";

    /// <summary>Largest size of a response in bytes; an honest one has a few dozen.</summary>
    private const int MostBytes = 1 << 16;

    private readonly RequestSpamChecker spamChecker = new(TimeProvider.System);

    [Inject] private readonly IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private readonly IMainThreadExecutor mainThreadExecutor = null!;
    private HttpClient? client;

    /// <summary>Base address of the server's functions, with a slash at the end. Only HTTPS keeps the token secret.</summary>
    public Uri? Backend { get; init; }

    /// <summary>Timeout of each attempt in milliseconds.</summary>
    public IReadOnlyList<int> RetryTimeouts { get; init; } = [3000, 6000, 12000];

    public void PostResolved()
    {
        if (Backend == null) return;
        if (Backend.Scheme != Uri.UriSchemeHttps && !Backend.IsLoopback) throw new InvalidOperationException($"{Backend} is not safe.");
        // The token must not follow a detour to somebody else's server.
        client = new(new SocketsHttpHandler { AllowAutoRedirect = false })
            { BaseAddress = Backend, MaxResponseContentBufferSize = MostBytes, Timeout = Timeout.InfiniteTimeSpan };
    }

    public async void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType)
    {
        if (client == null)
        {
            callback(new((int)HttpStatusCode.OK, World.Calendar.GetUtcNow().ToUnixTimeMilliseconds()));
            return;
        }
        string token = remoteConfigManager.GetStringValue(RemoteConfigParameterName.RemoteServicesAccessToken);
        if (token == "")
        {
            callback(new(0, 0, "No access token"));
            return;
        }
        var asker = Lifetime.Of(contextType);
        var answer = await PerformReliableRequest(token).ConfigureAwait(false);
        if (!answer.IsOk) World.Log.Info($"The server did not tell the time. HTTP code: {answer.HttpCode}, {answer.ErrorMessage}");
        mainThreadExecutor.RunGlobal(() =>
        {
            if (asker is not { IsOver: true }) callback(answer);
        });
    }

    protected override void OnDestroy() => client?.Dispose();

    private async Task<GetTimeResponse> PerformReliableRequest(string token)
    {
        var answer = default(GetTimeResponse);
        foreach (int timeout in RetryTimeouts)
        {
            if (!spamChecker.TrySend()) return new(0, 0, $"Too many requests. Ignoring {nameof(GetTimeResponse)}");
            answer = await PerformRequest(token, timeout).ConfigureAwait(false);
            if (answer.HttpCode == (int)HttpStatusCode.OK) break;
        }
        return answer;
    }

    private async Task<GetTimeResponse> PerformRequest(string token, int timeout)
    {
        using var end = new CancellationTokenSource(timeout);
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, GetTimePath) { Headers = { { AuthTokenName, token } } };
            using var response = await client!.SendAsync(request, end.Token).ConfigureAwait(false);
            if (!response.IsSuccessStatusCode) return new((int)response.StatusCode, 0, response.ReasonPhrase ?? "");
            return new((int)response.StatusCode, ReadMessage(await response.Content.ReadAsByteArrayAsync(end.Token).ConfigureAwait(false)));
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException or ObjectDisposedException or FormatException)
        {
            return new(0, 0, error.Message);
        }
    }

    /// <summary>Parses the time of a response; 0 if it is invalid.</summary>
    private static long ReadMessage(byte[] text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return document.RootElement.GetProperty("message").GetInt64();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            return 0;
        }
    }
}
