namespace Corvane.Gui.Story;

/// <summary>The inscription of a tale on a stone beam. The more letters the player has found, the more of its text shines.</summary>
/// <remarks>
/// The letters are items. A tale needs more or fewer of them than its text has characters, so the text lights up in proportion: with half of the letters,
/// half of the characters shine. Some letters bring a reward, which is below the character that lights up with it.
/// </remarks>
public sealed class Inscription : UIComponent
{
    /// <summary>The height of the stone beam, and the space beside the text of a completed tale, in UI units.</summary>
    const float BeamHeight = 118, Margin = 60;

    /// <summary>The space for the number of letters at the left, and for the last reward at the right, in UI units.</summary>
    const float CountWidth = 230, EndWidth = 190;

    readonly float _width;
    readonly List<InscriptionReward> _rewards = [];

    /// <summary>The text of the tale. Set by <see cref="SetTale"/>, like the following fields.</summary>
    CarvedText _text = null!;

    /// <summary>The number of letters that the player needs for the last reward.</summary>
    int _total;

    /// <summary>Shows the number of letters. Null if the tale has ended.</summary>
    Amount? _count;

    public Inscription(float width)
    {
        _width = width;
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
        float start = isCompleted ? Margin : CountWidth, end = _width - (isCompleted ? Margin : EndWidth);
        _text = new(tale.words.ToString().ToUpperInvariant(), maxLength: end - start - 20);
        _total = tale.TotalRewardAmount;
        _count = null;
        _rewards.Clear();
        Object.DestroyChildren();
        float left = (start + end - _text.Length) / 2;
        this.Add(new StoneBeamShape().Drawn().At(0, 0, _width, BeamHeight), _text.At(left, 14));
        if (!isCompleted)
            AddRewards(tale, left);
        Show(0);
    }

    /// <summary>Sets how many letters the player has. While new ones light up, the number isn't an integer.</summary>
    /// <param name="possible">The number of letters that the player would have after answering yes. They shine in another colour.</param>
    public void Show(float found, float possible = 0)
    {
        if (_total > 0)
            _text.Shine(found / _total, possible / _total);
        if (_count != null)
            _count.Text = $"{MathF.Round(found)}/{_total}";
        foreach (var reward in _rewards)
            reward.Show(MathF.Round(found), MathF.Round(possible));
    }

    /// <summary>Adds the number of letters, and the rewards: the last one at the right end of the beam, all others below the text.</summary>
    /// <param name="left">The position of the text.</param>
    void AddRewards(TaleData tale, float left)
    {
        _count = new(tale.rewardItem!.icon.guid, "", 40);
        this.Add(_count.Around(CountWidth / 2 + 12, 52));
        foreach (var (index, reward) in tale.rewards.Index())
        {
            bool isLast = index == tale.rewards.Length - 1;
            var view = new InscriptionReward(reward, isLast ? tale.completeAwardImage.guid : "", () => RewardClicked?.Invoke(index));
            _rewards.Add(view);
            this.Add(isLast ? view.Around(_width - EndWidth / 2 - 14, 58) : view.Around(left + _text.Length * reward.amount / _total, BeamHeight + 8));
        }
    }
}
