using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;

namespace Corvane.Gui.Town;

/// <summary>What a piece of work brings and takes, and the button that starts it: a house, a larger barn, new land.</summary>
public sealed class BuildScreen : UIScreen, IScreenSetup<BuildScreen.Data>
{
    static readonly Lkey Build = "Build";

    readonly Popup _popup = new("", 860, 700);
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.TopLeft, Position = new(70, -66), Size = new(250) } };
    readonly Panel _facts = new() { With = [new Column { Gap = 30, Align = new(0, .5f) }], Rect = { Anchor = Anchor.TopLeft, Position = new(350, -76), Size = new(430, 220) } };
    readonly SimpleList _needs = new() { prefab = () => new NeedItemStackFull(), With = [new Row { Gap = 34, Align = new(.5f) }], Rect = { Anchor = Anchor.Top, Size = new(760, 170), Position = new(0, -322) } };
    readonly BlockButton _build = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Rect = { Anchor = Anchor.Bottom, Size = new(420, 104), Position = new(0, 24) } };
    Data _data;

    public BuildScreen()
    {
        _popup.Closing = Close;
        _build.Clicked = () => StartWork().Forget();
        foreach (var part in (UIComponent[])[_picture, _facts, _needs, _build])
            _popup.Content.Object.AddChild(part);
        Children = [_popup];
        SubscribeWhenActive(ShowNeeds).To<Inventory>();
    }

    /// <param name="title">What it is.</param>
    /// <param name="picture">How it will look.</param>
    /// <param name="facts">What it brings and how long it takes, with an icon each.</param>
    /// <param name="cost">What it takes.</param>
    /// <param name="start">Sends the request.</param>
    /// <param name="action">What the button says. Null: "Build".</param>
    public readonly record struct Data(LString title, string picture, IEnumerable<(string Icon, LString Text)> facts, ItemStack[] cost, Func<Task> start, LString? action = null);

    public Task Setup(Data data)
    {
        _data = data;
        _popup.Board.Localized(data.title);
        _build.Localized(data.action ?? Build);
        _picture.Sprite = App.Assets.Get<Sprite>(data.picture);
        _facts.Object.DestroyChildren();
        foreach (var (icon, text) in data.facts)
            _facts.Object.AddChild(new Panel { With = [new Row { Gap = 12, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 74), Lettering.Plain("", 32).Localized(text)] });
        ShowNeeds();
        return Task.CompletedTask;
    }

    protected internal override Task OnOpen()
    {
        IgnoreSecondClick().Forget();
        return base.OnOpen();
    }

    void ShowNeeds() => _needs.SetData(_data.cost);

    async Task StartWork()
    {
        using var busy = Lock();
        if (!await UserGlobal.EnsureEnough(_data.cost, location: null))
            return;
        await _data.start();
        SoundConfig.C.startConstructEvent.PlayOnceInUI();
        Close();
    }
}
