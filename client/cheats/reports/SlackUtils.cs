using System.Net.Http.Headers;
using System.Text;
using System.Text.RegularExpressions;
using Corvane.Network;

namespace Cheats;

/// <summary>Sends reports to the developers' chat. This requires a token in <c>AppVersion.json</c>.</summary>
public static partial class SlackUtils
{
    static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(30) };

    /// <summary>The timestamp of the first message, to which all further messages are replies. Empty before the first message.</summary>
    static string s_lastTS = "";

    public static bool IsEnabled => AppVersion.App.ReportChat is { Host: not "", Token: not "" };

    public static async Task<string> UploadFileToSlack(string message, byte[] attachment, string attachmentType, string attachmentName)
    {
        var chat = AppVersion.App.ReportChat;
        var address = new StringBuilder(
            $"{chat.Host}/api/files.upload?token={Escape(chat.Token)}&content=txt&channels={Escape(chat.Channel)}&initial_comment={Escape(message)}");
        if (s_lastTS != "")
            address.Append($"&thread_ts={s_lastTS}");
        using var file = new ByteArrayContent(attachment);
        file.Headers.ContentType = MediaTypeHeaderValue.Parse(attachmentType);
        // The name can contain anything, because the developer has typed a part of it.
        string name = attachmentName.Replace("\\", "\\\\").Replace("\"", "\\\"").ReplaceLineEndings(" ");
        file.Headers.TryAddWithoutValidation("Content-Disposition", $"form-data; name=\"file\"; filename=\"{name}\"");
        using var form = new MultipartFormDataContent { file };
        form.HeaderEncodingSelector = (_, _) => Encoding.UTF8;

        using var response = await Client.PostAsync(address.ToString(), form);
        response.EnsureSuccessStatusCode();
        string answer = await response.Content.ReadAsStringAsync();
        Log.Info(answer);
        if (s_lastTS == "" && Timestamps().Match(answer) is { Success: true } match)
            s_lastTS = match.Groups[1].Value;
        return answer;
    }

    /// <summary>Finds the timestamp of the sent message in the chat's response. If a line contains several timestamps, the last one is used.</summary>
    [GeneratedRegex("""
        "ts".+"(\d+\.\d+)"
        """, RegexOptions.IgnoreCase)]
    private static partial Regex Timestamps();

    static string Escape(string text) => System.Net.WebUtility.UrlEncode(text);
}
