/*
 * Asks the clusters that have an announce URL one after another, logging each answer before the
 * next request.
 */
using Corvane.Network;

namespace Cheats.Widgets;

/// <summary>Sends unencrypted HTTP requests, to test whether the device allows them.</summary>
public sealed class ClearTextHttpCheats() : BaseCheatWidget(weight: 14)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("HTTP Request"))
            AskAll().Forget();
    }

    static async Task AskAll()
    {
        foreach (var cluster in AppVersion.App.Clusters.Where(cluster => !string.IsNullOrEmpty(cluster.AnnounceURL)))
        {
            // The match is case-sensitive, and an address without "https:" is requested unchanged.
            string address = cluster.AnnounceURL!.Replace("https:", "http:");
            Log.Info($"HTTP Request: {address}");
            string? answer = await WebUtils.Get(address, throwException: false, resendLimit: 5, delay: 1);
            // An empty log entry means that the answer was null or empty.
            Log.Info(answer ?? "");
        }
    }
}
