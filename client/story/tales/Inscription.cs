namespace Corvane.Gui.Story;

/// <summary>The inscription of a tale on a stone beam. The more letters the player has found, the more of its text shines.</summary>
/// <remarks>
/// The letters are items. A tale needs more or fewer of them than its text has characters, so the text lights up in proportion: with half of the letters,
/// half of the characters shine. Some letters bring a reward, which is below the character that lights up with it.
/// </remarks>
public sealed class Inscription : UIComponent
{
    const float BeamHeight = 118;

    readonly List<InscriptionReward> _rewards = [];
    CarvedText? _text;

    /// <summary>The number of letters that the player needs for the last reward.</summary>
    int _total;

    /// <summary>Shows the number of letters. Null if the tale has ended.</summary>
    Amount? _count;

    public Inscription(float width)
    {
        Rect.Size = new(width, BeamHeight);
        With = [new KeptClear()];
    }

    /// <summary>Called with the index of a reward when the player clicks it.</summary>
    public Action<int>? RewardClicked { get; set; }

    /// <summary>The place to which new letters fly.</summary>
    public UIRect Letter => (_count as UIComponent ?? this).Rect;

    public IReadOnlyList<UIComponent> RewardViews => _rewards;

    /// <summary>Shows the inscription of a tale, at first without any letters found.</summary>
    /// <param name="isCompleted">Whether the tale has ended, which hides the number of letters and the rewards.</param>
    public void SetTale(TaleData tale, bool isCompleted = false)
    {
        // The text is centred between these margins. If the tale is running, they contain the number of letters and the last reward.
        var (left, right) = isCompleted ? (60, 60) : (230, 190);
        float space = Rect.Size.X - left - right;
        _text = new(tale.words.ToString().ToUpperInvariant(), maxLength: space - 20);
        _total = tale.TotalRewardAmount;
        _count = null;
        _rewards.Clear();
        this.Refill(new StoneBeamShape().Drawn().In(Anchor.Fill), _text.At(left + (space - _text.Length) / 2, 14));
        if (!isCompleted)
        {
            _count = new(tale.rewardItem!.icon.guid, "", 40);
            this.Add(_count.On(Anchor.Left, 127, 7));
            AddRewards(tale, _text);
        }
        Show(0);
    }

    /// <summary>Sets how many letters the player has. While new ones light up, the number isn't an integer.</summary>
    /// <param name="possible">The number of letters that the player would have after answering yes. They shine in another colour.</param>
    public void Show(float found, float possible = 0)
    {
        if (_total > 0)
            _text?.Shine(found / _total, possible / _total);
        _count?.Text = $"{MathF.Round(found)}/{_total}";
        foreach (var reward in _rewards)
            reward.Show(MathF.Round(found), MathF.Round(possible));
    }

    /// <summary>Adds the last reward at the right end of the beam, and all others below the text.</summary>
    void AddRewards(TaleData tale, CarvedText text)
    {
        foreach (var (index, reward) in tale.rewards.Index())
        {
            bool isLast = index == tale.rewards.Length - 1;
            var view = new InscriptionReward(reward, isLast ? tale.completeAwardImage.guid : "", () => RewardClicked?.Invoke(index));
            if (isLast)
                view.On(Anchor.Right, 109, 1);
            else
                view.Around(text.Rect.Position.X + text.Length * reward.amount / _total, BeamHeight + 8);
            _rewards.Add(view);
            this.Add(view);
        }
    }
}
