namespace Corvane.Gui.Story;

/// <summary>A reward on an <see cref="Inscription"/>. It has a check mark if the player has enough letters for it.</summary>
sealed class InscriptionReward : UIComponent
{
    readonly int _neededLetters;

    readonly UIComponent _ahead, _reached;
    readonly Image _light;

    /// <summary>The animation that shows that a yes would bring the reward. Null if it isn't running.</summary>
    Tween? _pulse;

    /// <param name="picture">The picture of the tale's main reward, or an empty string for all others, which are smaller and show their own icon.</param>
    public InscriptionReward(TaleData.ProgressReward reward, string picture, Action clicked)
    {
        _neededLetters = reward.amount;
        bool isMain = picture != "";
        float radius = isMain ? 74 : 46;
        string icon = isMain ? picture : reward.reward.icon.guid;
        _light = Icons.Image("fx-glow", radius * 4);
        _light.Color = Color.Hex(0xFFC24A).Fade(.9f);
        _ahead = new Award(icon, radius: radius);
        _reached = new Award(icon, radius: radius, isReached: true);
        Rect.Size = new(2 * radius);
        With = [new TouchArea(), new Button { Clicked = clicked }];
        Children = [_light, _ahead, _reached];
    }

    /// <summary>Shows whether the player has the reward, or would have it after answering yes to a question of the tale.</summary>
    /// <param name="possible">The number of letters that the player would have after a yes.</param>
    public void Show(float found, float possible)
    {
        bool isReached = found >= _neededLetters, isPossible = !isReached && possible >= _neededLetters;
        _reached.Object.Active = isReached;
        _ahead.Object.Active = !isReached;
        _light.Object.Active = isPossible;
        // While letters light up, this method is called in each frame. Let a running animation continue.
        if (isPossible == (_pulse != null))
            return;
        _pulse?.Kill();
        _pulse = isPossible
            ? this.Animate(1.16f, 1.04f, 1, scale => Object.Scale = new(scale), Ease.InOutSine).InRealTime().Repeat(backAndForth: true)
            : null;
        if (!isPossible)
            Object.Scale = Vector3.One;
    }
}
