using System.Reflection;
using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Creates links into the game and copies them to the clipboard.</summary>
public sealed class DeepLinkWidget() : BaseCheatWidget(weight: 7)
{
    readonly LinkSettings[] _linkExamples =
    [
        .. typeof(DeepLinkWidget).Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(DeeplinkDescriptionAttribute)))
            .Select(type => new LinkSettings(type.GetCustomAttribute<DeeplinkDescriptionAttribute>()!, type.Name)),
    ];

    bool _isOpen;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Emulate Deep Link"))
            _isOpen = !_isOpen;
        if (!_isOpen)
            return;
        if (!DeeplinkSystem.IsEnabled)
        {
            gui.Text("AppVersion.json has no password for links");
            return;
        }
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

    sealed record LinkSettings(string Description, (string Payload, string Example)[] Links)
    {
        public LinkSettings(DeeplinkDescriptionAttribute description, string name)
            : this(description.Description, [.. description.Data.Select(data => ($"{name}={data}", data))])
        { }
    }
}
