using Corvane.Story;

namespace Corvane.Gui.Games;

/// <summary>The column beside the field of the digging event: the shovels and round buttons, then the rewards, and at the bottom Ray with his stall.</summary>
public sealed class DigSide : UIComponent
{
    const float RewardsTop = 114, HostTop = RewardsTop + GoldDiggerRewardsView.Height + 20;

    readonly Figure _ray = new(null, height: 370);
    readonly Label _words = Lettering.Sentence("", 28).WrappedAt(236);

    /// <summary>Ray and his speech bubble. Both are hidden during tutorials, because these can show him, too.</summary>
    readonly Panel _host;

    public DigSide(UIComponent shovels, Row buttons, GoldDiggerRewardsView rewards, BlockButton shop)
    {
        var speech = new Bubble(_words) { TailFrom = new(1, .5f), Padding = new(30, 20) };
        _host = new() { Children = [_ray.In(Anchor.BottomRight, new(0, 0, -85, -4)), speech.In(Anchor.TopLeft, new(-14, 0, 0, 0))] };
        Rect.Size = new(GoldDiggerRewardsView.Width, 1020);
        this.Add(
            shovels.In(Anchor.TopLeft, new(20, 0, 0, 0)),
            buttons.In(Anchor.TopRight, new(0, 0, -18, 0)),
            rewards.In(Anchor.TopLeft, new(0, RewardsTop, 0, 0)),
            _host.In(Anchor.Fill, new(0, HostTop, 0, 0)),
            shop.Sized(240, 96).In(Anchor.BottomLeft));
    }

    public Sprite HostPicture { set => _ray.Person = value; }

    public void Say(Lkey words) => _words.Localized(words);

    protected override void OnEnable()
    {
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowHost()));
        ShowHost();
    }

    void ShowHost() => _host.Object.Active = !TutorialSystem.active;
}
