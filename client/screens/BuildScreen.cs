/*
 * Shows a picture, facts and costs in a popup, and runs the caller's start callback when the build
 * button is clicked. The constructor lays everything out once, and StartWork checks the inventory
 * again at the click before it calls start. Close is reached from the popup itself, from a click
 * on the dim background, and after the work has started.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>What a piece of work brings and takes, and the button that starts it: a house, a larger barn, new land.</summary>
public sealed class BuildScreen : UIScreen
{
    static readonly Lkey Build = "Build";

    readonly Popup _popup;
    readonly BlockButton _build = new(Tone.Leaf, Build.ToString(), 30) { FontSize = 42 };
    readonly ItemStack[] _cost;
    readonly Func<Task> _start;

    /// <param name="title">What it is.</param>
    /// <param name="picture">How it will look.</param>
    /// <param name="facts">What it brings and how long it takes, with an icon each.</param>
    /// <param name="cost">What it takes.</param>
    /// <param name="start">Sends the request.</param>
    public BuildScreen(LString title, string picture, IEnumerable<(string Icon, LString Text)> facts, ItemStack[] cost, Func<Task> start)
    {
        (_cost, _start) = (cost, start);
        _popup = new Popup(title.ToString(), 860, 700) { Closing = Close };
        var image = Icons.Image(picture, 250);
        image.Rect.Anchor = Anchor.TopLeft;
        image.Rect.Position = new(70, -66);
        var lines = new Panel { With = [new Column { Gap = 30, Align = new(0, .5f) }], Rect = { Anchor = Anchor.TopLeft, Position = new(350, -76), Size = new(430, 220) } };
        foreach (var (icon, text) in facts)
            lines.Object.AddChild(new Panel { With = [new Row { Gap = 12, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 74), Lettering.Plain(text.ToString(), 32)] });

        var needs = new Panel { With = [new Row { Gap = 34, Align = new(.5f) }], Rect = { Anchor = Anchor.Top, Size = new(760, 170), Position = new(0, -322) } };
        foreach (var stack in cost)
        {
            // The owned amount is read once, here, and isn't refreshed while the screen is open.
            // With 3 owned and 5 needed, Show gets 3 and 5.
            var need = new Need(stack.GetIcon(), 150);
            need.Show(Inventory.InstanceReadonly.Count(stack), stack.amount);
            needs.Object.AddChild(need);
        }
        _build.Clicked = () => StartWork().Forget();
        _build.Rect.Anchor = Anchor.Bottom;
        _build.Rect.Size = new(420, 104);
        _build.Rect.Position = new(0, 24);
        foreach (var part in (UIComponent[])[image, lines, needs, _build])
            _popup.Content.Object.AddChild(part);
        Children = [new Image { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, With = [new Button { Clicked = Close }] }, _popup];
    }

    protected internal override Task OnOpen()
    {
        SoundConfig.defaultPanelOpen.PlayOnce();
        _popup.Open();
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        SoundConfig.defaultPanelClose.PlayOnce();
        await _popup.Close().Ended;
    }

    async Task StartWork()
    {
        // If anything is lacking, start isn't called and the screen stays open.
        if (!Inventory.InstanceReadonly.Enough(_cost))
        {
            _build.Refuse();
            SoundConfig.notPossible.PlayOnce();
            return;
        }
        // The lock is held until the method ends, even if start throws. In that case neither the
        // sound nor Close is reached, so the screen stays open for another attempt.
        using var busy = Lock();
        await _start();
        SoundConfig.startConstructEvent.PlayOnce();
        Close();
    }
}
