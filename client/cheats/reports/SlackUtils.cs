using System.Net.Http.Headers;
using System.Text;
using System.Text.RegularExpressions;
using Corvane.Network;
using static System.Net.WebUtility;

namespace Cheats;

/// <summary>Sends reports to the developers' chat. This requires a token in <c>AppVersion.json</c>.</summary>
/// <remarks>The chat service expects all parameters in the address, even the token. So don't write addresses to the log.</remarks>
public static partial class SlackUtils
{
    static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(30) };

    /// <summary>The timestamp that identifies the first message since the program started. Later ones reply to it. Empty before the first response.</summary>
    static string s_lastTS = "";

    public static bool IsEnabled => AppVersion.App.ReportChat is { Host: not "", Token: not "" };

    /// <summary>Sends a message with a file, as a reply to the first message since the program started.</summary>
    /// <returns>The chat's response, which can also be a refusal.</returns>
    public static async Task<string> UploadFileToSlack(string message, byte[] attachment, string attachmentType, string attachmentName)
    {
        var chat = AppVersion.App.ReportChat;
        // "content" is the same for all files. The form contains their actual type.
        string address = $"{chat.Host}/api/files.upload?token={UrlEncode(chat.Token)}&content=txt"
            + $"&channels={UrlEncode(chat.Channel)}&initial_comment={UrlEncode(message)}";
        if (s_lastTS != "")
            address += $"&thread_ts={s_lastTS}";
        using var form = new MultipartFormDataContent { CreateFile(attachment, attachmentType, attachmentName) };
        form.HeaderEncodingSelector = (_, _) => Encoding.UTF8;
        using var response = await Client.PostAsync(address, form);
        response.EnsureSuccessStatusCode();
        string answer = await response.Content.ReadAsStringAsync();
        Log.Info(answer);
        if (s_lastTS == "")
            s_lastTS = MessageTimestamp().Match(answer).Groups[1].Value;
        return answer;
    }

    static ByteArrayContent CreateFile(byte[] content, string type, string name)
    {
        // The name can contain anything, because the developer has typed a part of it.
        string safeName = name.Replace("\\", "\\\\").Replace("\"", "\\\"").ReplaceLineEndings(" ");
        var file = new ByteArrayContent(content) { Headers = { ContentType = MediaTypeHeaderValue.Parse(type) } };
        // The chat expects the name in UTF-8. The typed ContentDisposition header would encode it differently.
        file.Headers.TryAddWithoutValidation("Content-Disposition", $"form-data; name=\"file\"; filename=\"{safeName}\"");
        return file;
    }

    /// <summary>Finds the message's timestamp at any depth of the JSON response: the last quoted decimal number in the line with the first "ts".</summary>
    [GeneratedRegex(@"""ts"".+""(\d+\.\d+)""", RegexOptions.IgnoreCase)]
    private static partial Regex MessageTimestamp();
}
