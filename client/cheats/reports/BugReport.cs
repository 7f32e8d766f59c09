using System.Text;
using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;

namespace Cheats;

/// <summary>A bug report of a developer, with a screenshot, the log, the farm and a message.</summary>
/// <param name="nick">The name of the developer. Null uses the name in the last report.</param>
public sealed class BugReport(string message = "", string? nick = null)
{
    const string NickSetting = "reportNick";

    string _nick = nick ?? App.Platform.Settings.GetText(NickSetting, "player"), _message = message;

    /// <summary>Closes the console and opens the form. The console doesn't reopen after the form, so that the screenshot shows the game.</summary>
    public static void Open()
    {
        DebugView.Collapse();
        var report = new BugReport();
        DebugView.DrawWindow(report.Draw, new(.4f));
    }

    public async Task Send()
    {
        string device = Secrets.Mask(Connection.DeviceId) ?? "";
        var picture = await App.Graphics.ScreenshotAsync(.5f);
        await SlackUtils.UploadFileToSlack($"{Platform} *{_nick}*: {_message}", picture.EncodeJpeg(), "image/jpeg", "_.jpg");
        await SlackUtils.UploadFileToSlack(Describe(device), Encoding.UTF8.GetBytes(GameDebug.GetLog(0, 0)), "text/plain", $"{_nick}.txt");
        if (Profile.current is not { } profile)
            return;
        using var farm = new MemoryStream();
        Helpers.SerializeProfileData(profile.DumpProfile(), farm);
        await SlackUtils.UploadFileToSlack(
            "Snapshot", farm.ToArray(), "application/octet-stream", $"{device}@{GameTime.realtime.value}{ProfileFile.Extension}");
    }

    static string Platform => OperatingSystem.IsAndroid() ? ":android:" : OperatingSystem.IsIOS() || OperatingSystem.IsMacOS() ? ":ios:" : ":vorn:";

    static string Describe(string device)
    {
        var facts = App.Platform.Device;
        return $"""
            *DeviceId:* _{device}_
            *Device:* _{facts.Name} {facts.Model} [{facts.Memory >> 20}Mb; gmem:{facts.GraphicsMemory >> 20}Mb; battery:{facts.Battery * 100:F1}%]_
            *System:* _{facts.System}_
            *Client:* _{AppVersion.App.GetFullVersion()}_
            *Server:* _{Connection.ServerVersion?.ShortName}_
            *Bundles:* _{Connection.ServerVersion?.BundlesHash}_
            *Platform:* _{AppInformation.BuildType}_
            *Memory:* _allocated {MemoryController.AllocatedMemory:F2}Mb; reserved {MemoryController.ReservedMemory:F2}Mb_
            *Error:* `{GameDebug.FirstError}` and {GameDebug.ErrorCount}
            """;
    }

    bool Draw(DebugGui gui)
    {
        using (gui.BeginHorizontalWithLabel("Ник"))
            gui.Field("", ref _nick);
        using (gui.BeginHorizontalWithLabel("Сообщение"))
            gui.Field("", ref _message, multiline: true);
        gui.Text("Репорт будет состоять из скриншота, лога, профиля, ника и сообщения");
        if (!gui.Button("Отправить"))
            return false;
        App.Platform.Settings.Set(NickSetting, _nick);
        SendNextFrame().Forget();
        return true;
    }

    /// <summary>Waits until the form has disappeared, so that the screenshot doesn't show it, and then sends the report.</summary>
    async Task SendNextFrame()
    {
        await Wait.NextFrame;
        await Wait.NextFrame;
        await Send();
    }
}
