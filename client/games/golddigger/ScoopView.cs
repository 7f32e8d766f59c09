using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>The animated shovel that digs on a tile of the field.</summary>
public sealed class ScoopView : UIComponent, IPoolableView
{
    const string Model = "digShovel", ScoopDig = "ScoopDig";
    const float Height = 170;

    /// <summary>The time until the shovel breaks the ground, in seconds.</summary>
    const float Digs = .42f;

    readonly ClipPlayer _player;

    public ScoopView()
    {
        var model = App.Assets.Get<Model>(Model).Build();
        _player = model.Add(new ClipPlayer());
        Rect.Size = new(10);
        Children = [new FrontView(model, Height)];
    }

    /// <summary>Loads the shovel's model. Must be awaited before the first instance is created.</summary>
    public static Task Load() => App.Assets.LoadAsync<Model>(Model);

    /// <summary>Hides the shovel. If it is still digging, its animation ends in the next frame.</summary>
    public void Hide() => Object.Active = false;

    /// <summary>Plays the animation. Completes when it has ended or the shovel is hidden.</summary>
    /// <param name="onFinished">Called once: when the shovel breaks the ground, or when it is hidden before that.</param>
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
