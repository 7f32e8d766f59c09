/*
 * Sends bug reports to a small HTTP server inside the test that plays the chat. The constructor
 * starts the server and points ReportChat at it, Answer records each upload in _uploads and
 * replies with a thread id, and the test waits for the uploads and examines them. Dispose closes
 * the server, which also ends the loop in Answer.
 */
using System.Net;
using System.Net.Sockets;

namespace Corvane.Client.Tests;

/// <summary>Tests bug reports in a build that sends them to the developers' chat.</summary>
public sealed class BugReportTests : GameTests
{
    const string Thread = "1712.25";

    readonly HttpListener _chat = new();
    readonly List<(string Comment, string? Thread, string File)> _uploads = [];

    public BugReportTests() : base(new(draws: true, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false })
    {
        // Port 0 lets the system pick a free port. It is read while this listener runs, then
        // released so that the HTTP server can use it.
        using var port = new TcpListener(IPAddress.Loopback, 0);
        port.Start();
        string address = $"http://{port.LocalEndpoint}";
        port.Stop();
        _chat.Prefixes.Add($"{address}/");
        _chat.Start();
        Answer().Forget();
        AppVersion.App.ReportChat = new() { Host = address, Token = "token", Channel = "faults" };
    }

    public override void Dispose()
    {
        AppVersion.App.ReportChat = new();
        _chat.Close();
        base.Dispose();
    }

    [Fact]
    public void BugReportsAreSentFromTheConsoleAndFromAlerts()
    {
        GameDebug.ClearErrors();
        // Quotes and Cyrillic letters check the encoding: the comment must keep them, and the file
        // name must escape the quotes.
        Engine.App.Platform.Settings.Set("reportNick", "Ада \"Owl\"");
        App.ClickPanel("Console");
        App.ClickPanel("Logs to slack");
        App.ClickPanel("Отправить");
        App.Until(() => _uploads.Count == 3);
        Assert.DoesNotContain("Collapse", App.PanelButtons);
        Assert.Equal(":vorn: *Ада \"Owl\"*: ", _uploads[0].Comment);
        Assert.Contains("*Error:* `` and 0", _uploads[1].Comment);
        Assert.Contains("filename=\"Ада \\\"Owl\\\".txt\"", _uploads[1].File);
        Assert.DoesNotContain(Connection.DeviceId!, _uploads[1].File);
        // The snapshot must go to the thread whose id the server returned for an earlier upload.
        Assert.Equal(("Snapshot", Thread), (_uploads[2].Comment, _uploads[2].Thread));

        var alert = Alert.AlertWithSupport(GlobalKeys.Attention, GlobalKeys.TechnicalDifficultiesMessage);
        App.Advance(1);
        App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[1].Rect);
        App.Await(alert);
        Assert.EndsWith($"{GlobalKeys.TechnicalDifficultiesMessage}", _uploads[3].Comment);
        // The alert sends three uploads as well, at indices 3 to 5.
        Assert.Equal(6, _uploads.Count);
    }

    async Task Answer()
    {
        try
        {
            while (true)
            {
                var context = await _chat.GetContextAsync();
                var query = context.Request.QueryString;
                using var body = new StreamReader(context.Request.InputStream);
                // The comment and thread arrive in the query, the file in the body. The thread is
                // null for an upload outside a thread.
                _uploads.Add((query["initial_comment"]!, query["thread_ts"], await body.ReadToEndAsync()));
                context.Response.Close(System.Text.Encoding.UTF8.GetBytes($$"""{"ok":true,"ts":"{{Thread}}"}"""), willBlock: false);
            }
        }
        catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
        {
            // The test has ended and closed the chat's server, which interrupts the wait for the next request.
        }
    }
}
