using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The spade that digs a place.</summary>
public sealed class ScoopView : UIComponent
{
    const string Model = "digShovel", ScoopDig = "ScoopDig";
    const float Height = 170;

    /// <summary>Seconds until the earth gives way.</summary>
    const float Digs = .42f;

    readonly ClipPlayer _player;

    public ScoopView()
    {
        var model = App.Assets.Get<Model>(Model).Build();
        _player = model.Add(new ClipPlayer());
        Rect.Size = new(10);
        Children = [new FrontView(model, Height)];
    }

    /// <summary>To be awaited before the first is made.</summary>
    public static Task Load() => App.Assets.LoadAsync<Model>(Model);

    /// <summary>Ends with the movement, or at once when the spade is put away.</summary>
    /// <param name="onFinished">Done once: when the earth gives way, or when nobody gets to see that.</param>
    public async Task PlayDiggingAnimation(Action onFinished)
    {
        var clip = App.Assets.Get<Model>(Model).Clip(ScoopDig)!;
        _player.Clear();
        _player.Add(clip, loops: false);
        await Pass(Digs);
        onFinished();
        await Pass(clip.Seconds - Digs);
    }

    async Task Pass(float seconds)
    {
        double end = App.Clock.ScaledNow + seconds;
        await Wait.Until(() => !IsRunning || App.Clock.ScaledNow >= end);
    }
}
