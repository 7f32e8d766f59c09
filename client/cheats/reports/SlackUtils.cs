using System.Net.Http.Headers;
using System.Text;
using System.Text.RegularExpressions;
using Corvane.Network;
using static System.Net.WebUtility;

namespace Cheats;

/// <summary>Sends reports to the developers' chat. This requires a token in <c>AppVersion.json</c>.</summary>
public static partial class SlackUtils
{
    static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(30) };

    /// <summary>The timestamp of the first message since the program started. All further messages are replies to it. Empty before the first message.</summary>
    static string s_lastTS = "";

    public static bool IsEnabled => AppVersion.App.ReportChat is { Host: not "", Token: not "" };

    /// <summary>Sends a message with a file. Returns the chat's response, which can also be a refusal.</summary>
    public static async Task<string> UploadFileToSlack(string message, byte[] attachment, string attachmentType, string attachmentName)
    {
        using var form = new MultipartFormDataContent { CreateFile(attachment, attachmentType, attachmentName) };
        form.HeaderEncodingSelector = (_, _) => Encoding.UTF8;
        using var response = await Client.PostAsync(GetAddress(AppVersion.App.ReportChat, message), form);
        response.EnsureSuccessStatusCode();
        string answer = await response.Content.ReadAsStringAsync();
        Log.Info(answer);
        if (s_lastTS == "" && MessageTimestamp().Match(answer) is { Success: true } match)
            s_lastTS = match.Groups[1].Value;
        return answer;
    }

    /// <summary>Returns the address to which a file is sent. It contains all parameters, even the token.</summary>
    static string GetAddress(ReportChatSettings chat, string message) =>
        $"{chat.Host}/api/files.upload?token={UrlEncode(chat.Token)}&content=txt"
        + $"&channels={UrlEncode(chat.Channel)}&initial_comment={UrlEncode(message)}"
        + (s_lastTS == "" ? "" : $"&thread_ts={s_lastTS}");

    static ByteArrayContent CreateFile(byte[] content, string type, string name)
    {
        // The name can contain anything, because the developer has typed a part of it.
        string safeName = name.Replace("\\", "\\\\").Replace("\"", "\\\"").ReplaceLineEndings(" ");
        var file = new ByteArrayContent(content) { Headers = { ContentType = MediaTypeHeaderValue.Parse(type) } };
        file.Headers.TryAddWithoutValidation("Content-Disposition", $"form-data; name=\"file\"; filename=\"{safeName}\"");
        return file;
    }

    /// <summary>Finds the timestamp of the sent message in the chat's response. If a line contains several timestamps, the last one is used.</summary>
    [GeneratedRegex(@"""ts"".+""(\d+\.\d+)""", RegexOptions.IgnoreCase)]
    private static partial Regex MessageTimestamp();
}
