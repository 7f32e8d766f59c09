using System.Text;
using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;

namespace Cheats;

/// <summary>A bug report for the developers' chat, with a screenshot, the log, the farm and a message.</summary>
/// <param name="nick">The name of the developer. Null uses the name in the last report.</param>
public sealed class BugReport(string message = "", string? nick = null)
{
    const string NickSetting = "reportNick";

    string _nick = nick ?? App.Platform.Settings.GetText(NickSetting, "player"), _message = message;

    /// <summary>The name of the emoji that the chat shows for this platform.</summary>
    static string Platform => OperatingSystem.IsAndroid() ? ":android:" : OperatingSystem.IsIOS() || OperatingSystem.IsMacOS() ? ":ios:" : ":vorn:";

    public static void Open() => new BugReport().FillInAndSend().Forget();

    /// <summary>Sends the parts of the report one after the other. Throws if a request fails, but not if the chat refuses a part.</summary>
    public async Task Send()
    {
        string device = Secrets.Mask(Connection.DeviceId) ?? "";
        var picture = await App.Graphics.ScreenshotAsync(.5f);
        await SlackUtils.UploadFileToSlack($"{Platform} *{_nick}*: {_message}", picture.EncodeJpeg(), "image/jpeg", "_.jpg");
        await SlackUtils.UploadFileToSlack(Describe(device), Encoding.UTF8.GetBytes(GameDebug.GetLog()), "text/plain", $"{_nick}.txt");
        if (Profile.current is not { } profile)
            return;
        using var farm = new MemoryStream();
        Helpers.SerializeProfileData(profile.DumpProfile(), farm);
        // Named like a snapshot, so that developers can copy the file into their folder of snapshots.
        string fileName = $"{device}@{GameTime.realtime.value}{ProfileFile.Extension}";
        await SlackUtils.UploadFileToSlack("Snapshot", farm.ToArray(), "application/octet-stream", fileName);
    }

    async Task FillInAndSend()
    {
        // The console doesn't reopen after the form, so that the screenshot shows the game.
        DebugView.Collapse();
        bool isConfirmed = false;
        await DebugView.DrawWindowAsync(gui => isConfirmed = Draw(gui), new(.4f));
        if (!isConfirmed)
            return;
        App.Platform.Settings.Set(NickSetting, _nick);
        // The current frame still shows the form. Two frames later, it can't be on the screenshot any more.
        await Wait.NextFrame;
        await Wait.NextFrame;
        await Send();
    }

    bool Draw(DebugGui gui)
    {
        // The Russian texts mean "Name", "Message", "The report will contain a screenshot, the log, the profile, the name and the message", "Send".
        using (gui.BeginHorizontalWithLabel("Ник"))
            gui.Field("", ref _nick);
        using (gui.BeginHorizontalWithLabel("Сообщение"))
            gui.Field("", ref _message, multiline: true);
        gui.Text("Репорт будет состоять из скриншота, лога, профиля, ника и сообщения");
        return gui.Button("Отправить");
    }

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
}
