/*
 * Accepts connections on a loopback port that the system picks and lets a delegate write the raw
 * reply to each. The constructor starts the accept loop at once, so Address is valid from then on.
 * Each connection gets one read, which is kept in Requests, then one answer, and is closed.
 * Dispose ends the loop through the shared token.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Halyard.Game.Tests.Global;

/// <summary>A server on this machine that says whatever the test wants, well-behaved or not.</summary>
internal sealed class LoopbackServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource end = new();
    private readonly Func<int, NetworkStream, Task> answer;

    /// <param name="answer">Gets the number of the request, from 0, and the line to the one who asks.</param>
    public LoopbackServer(Func<int, NetworkStream, Task> answer)
    {
        this.answer = answer;
        listener.Start();
        _ = Serve();
    }

    public LoopbackServer(Func<int, string> answer) : this((number, line) => line.WriteAsync(Encoding.UTF8.GetBytes(answer(number))).AsTask()) { }

    public Uri Address => new($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/");

    /// <summary>What was asked, headers included.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>
    /// The length counts bytes, not characters: "é" is one character but two bytes, and a client
    /// would cut the body short otherwise.
    /// </summary>
    public static string Good(string body) => $"HTTP/1.1 200 OK\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    public void Dispose()
    {
        // Cancelled first, so that waiting reads and accepts end by the token before the listener
        // goes.
        end.Cancel();
        listener.Dispose();
        end.Dispose();
    }

    /// <summary>
    /// Answers are not awaited, so a slow one does not keep the next caller waiting.
    /// </summary>
    private async Task Serve()
    {
        try
        {
            while (true) _ = Serve(await listener.AcceptTcpClientAsync(end.Token));
        }
        catch (Exception error) when (error is OperationCanceledException or SocketException or ObjectDisposedException) { }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            try
            {
                var line = client.GetStream();
                byte[] buffer = new byte[8192];
                int length = await line.ReadAsync(buffer, end.Token);
                // Taken before the request is added, so the first one is number 0.
                int number = Requests.Count;
                Requests.Enqueue(Encoding.UTF8.GetString(buffer, 0, length));
                await answer(number, line);
            }
            catch (Exception error) when (error is IOException or OperationCanceledException) { }
        }
    }
}
