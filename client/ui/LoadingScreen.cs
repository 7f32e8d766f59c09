using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Covers everything while the game loads. Its bar follows a <see cref="LoadingProgress"/> and never goes back.</summary>
public sealed class LoadingScreen : UIComponent, IUpdate
{
    /// <summary>How fast the bar catches up. When all is loaded, nobody wants to wait for it.</summary>
    const float Speed = 5, LastSpeed = 20;

    /// <summary>The part of town that greets the player: picture, place and size.</summary>
    static readonly (string Picture, float X, float Size)[] Street =
        [("appleTree", -850, 270), ("farmBarn", -570, 430), ("cherryTree", -305, 250), ("bakery", -30, 400), ("farmHouse2", 310, 420), ("feedMill", 610, 380), ("lemonTree", 850, 260)];

    readonly LoadingProgress _source;
    readonly CanvasGroup _group = new();
    readonly Bar _bar = new(Tone.Honey, 44) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 110), Size = new(720, 44) } };

    LoadingScreen(LoadingProgress source)
    {
        _source = source;
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = 1000;
        With = [canvas, _group, new Image { Color = Color.Hex(0xBFE6F2) }];
        Children =
        [
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xE4F4EA), 900), Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 380), Size = new(1800) } },
            new Image { Color = Color.Hex(0x84B84F), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 360) } },
        ];
        foreach (var (picture, x, size) in Street)
        {
            var house = Icons.Image(picture, size);
            house.Rect.Anchor = Anchor.Bottom;
            house.Rect.Position = new(x, 290);
            Object.AddChild(house);
        }
        Object.AddChild(new TitleBoard("Corvane", 84, 620) { Rect = { Anchor = Anchor.Top, Position = new(0, -110) } });
        Object.AddChild(_bar);
    }

    public static LoadingScreen Show(LoadingProgress source) => App.Scenes.Persistent.Add(new LoadingScreen(source));

    public void Update()
    {
        float step = Math.Min(1, (_source.progress < 1 ? Speed : LastSpeed) * App.Clock.RealDelta);
        float left = _source.progress - _bar.Value;
        // The last bit is taken at once, so that the bar does arrive.
        _bar.Value += left > .01f ? left * step : Math.Max(0, left);
        _bar.Text = $"{_bar.Value * 100:0}%";
    }

    /// <summary>Until the bar has reached the end.</summary>
    public async Task WaitProgress() => await Wait.Until(() => _bar.Value >= 1);

    public void Hide()
    {
        _group.TakesPointers = false;
        _group.FadeTo(0, .35f).InRealTime().OnEnd(_ => this.DestroyObject());
    }
}
