using System.Reflection;
using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Lists examples of links into the game. To try one out, copy it and start the game with it.</summary>
public sealed class DeepLinkWidget() : BaseCheatWidget(weight: 7)
{
    readonly LinkSettings[] _linkExamples =
    [
        .. from type in typeof(DeepLinkWidget).Assembly.GetTypes()
           let kind = type.GetCustomAttribute<DeeplinkDescriptionAttribute>()
           where kind != null
           select new LinkSettings(kind.Description, [.. kind.Data.Select(data => ($"{type.Name}={data}", data))])
    ];

    protected override void OnDraw(DebugGui gui)
    {
        if (!ExpandButton(gui, "Emulate Deep Link"))
            return;
        if (DeeplinkSystem.IsEnabled)
            DrawLinks(gui);
        else
            gui.Text("AppVersion.json has no password for links");
    }

    void DrawLinks(DebugGui gui)
    {
        foreach (var (description, links) in _linkExamples)
        {
            gui.Text($"{description}:");
            foreach (var (payload, example) in links)
            {
                using var row = gui.Row();
                gui.Text($"({payload}, {example})");
                if (gui.Button("Copy"))
                    App.Platform.Clipboard = DeeplinkSystem.GenerateUrl(payload);
            }
        }
    }

    /// <param name="Links">The payload of each link, such as "OpenBankScreen=Cash". Example is the part after the equals sign.</param>
    sealed record LinkSettings(string Description, (string Payload, string Example)[] Links);
}
