using Corvane.Kit;

namespace Corvane.Gui.Story;

/// <summary>The inscription of a tale on a stone beam. Letters that the player has found shine, and each reward is next to the letter that earns it.</summary>
public sealed class Inscription : UIComponent
{
    const float LetterSize = 58, LetterTop = 14, LetterHeight = 76, Outline = 5, Stone = 118, Margin = 60;

    /// <summary>The space for the number of letters at the left, and for the last reward at the right, in UI units.</summary>
    const float CountWidth = 230, EndWidth = 190;

    readonly float _width;
    readonly Panel _possibleLetters = new() { With = [new Mask()] }, _foundLetters = new() { With = [new Mask()] };
    RewardView[] _rewardViews = [];
    Amount _count = new("question", "");

    /// <summary>The positions where the letters end, from the left edge of the text, in UI units. The first element is 0.</summary>
    float[] _ends = [0];

    int _total;

    /// <param name="width">The width of the stone beam, in UI units.</param>
    public Inscription(float width)
    {
        _width = width;
        With = [new KeptClear()];
    }

    /// <summary>Called with the index of a reward when the player clicks it.</summary>
    public Action<int>? RewardClicked { get; set; }

    /// <summary>The counter that shows the number of letters. New letters fly to it.</summary>
    public UIRect Letter => _count.Rect;

    /// <summary>The views of the rewards, in the order in which the player reaches them.</summary>
    public IReadOnlyList<UIComponent> RewardViews => _rewardViews;

    /// <summary>Shows the inscription of a tale, at first without any letters found.</summary>
    /// <param name="tale">The tale.</param>
    /// <param name="isCompleted">Whether the tale has ended, which hides the number of letters and the rewards.</param>
    public void SetTale(TaleData tale, bool isCompleted = false)
    {
        string words = tale.words.ToString().ToUpperInvariant();
        float before = isCompleted ? Margin : CountWidth, room = _width - before - (isCompleted ? Margin : EndWidth);
        float size = Placing.Fitting(words, LetterSize, room - 20);
        _ends = [.. Enumerable.Range(0, words.Length + 1).Select(count => Lettering.Plain(words[..count].TrimEnd(), size).Measure().X)];
        float length = _ends[^1] + 8, left = before + (room - length) / 2;
        _total = tale.TotalRewardAmount;

        Rect.Size = new(_width, Stone);
        foreach (var letters in (Panel[])[_possibleLetters, _foundLetters])
        {
            letters.Object.DestroyChildren();
            letters.At(left - Outline, LetterTop, 0, LetterHeight);
        }
        _possibleLetters.Add(Lettering.Plain(words, size, Color.Hex(0xE89A2E)).At(Outline, 0, length, LetterHeight));
        _foundLetters.Add(Lettering.Outlined(words, size, Color.Hex(0x9A5A14), Color.Hex(0xFFE48F), .16f).At(Outline, 0, length, LetterHeight));
        foreach (var child in Object.Children.ToArray())
            if (child != _possibleLetters.Object && child != _foundLetters.Object)
                child.Destroy();
        var carved = Lettering.Plain(words, size, Color.Hex(0xA2937F));
        carved.Shadow = (Color.Hex(0xFBF5E9), new(0, -3));
        this.Add(
            new ShapeImage { Shape = new StoneBeamShape(), TakesPointers = false }.At(0, 0, _width, Stone),
            carved.At(left, LetterTop, length, LetterHeight),
            _possibleLetters, _foundLetters);
        // The stone is new, but the letters are reused, so move them in front of it.
        _possibleLetters.Object.SiblingIndex = -1;
        _foundLetters.Object.SiblingIndex = -1;
        _rewardViews = [];
        if (!isCompleted)
        {
            this.Add((_count = new(tale.rewardItem!.icon.guid, "", 40)).Around(CountWidth / 2 + 12, 52));
            _rewardViews = [.. tale.rewards.Select((reward, index) =>
                new RewardView(reward, index == tale.rewards.Length - 1 ? tale.completeAwardImage.guid : "", () => RewardClicked?.Invoke(index)))];
            for (int i = 0; i < _rewardViews.Length; i++)
                this.Add(i == _rewardViews.Length - 1
                    ? _rewardViews[i].Around(_width - EndWidth / 2 - 14, 58)
                    : _rewardViews[i].Around(left + length * tale.rewards[i].amount / _total, Stone + 8));
        }
        Show(0);
    }

    /// <summary>Sets how many letters shine.</summary>
    /// <param name="found">The number of letters that the player has.</param>
    /// <param name="possible">The number of letters that the player would have after answering yes. They shine in another colour.</param>
    public void Show(float found, float possible = 0)
    {
        ShowLetters(_foundLetters, found);
        ShowLetters(_possibleLetters, possible);
        _count.Text = $"{MathF.Round(found)}/{_total}";
        foreach (var view in _rewardViews)
            view.Show(MathF.Round(found), MathF.Round(possible));
    }

    /// <summary>Shows the beginning of the text, for example half of it if <paramref name="amount"/> is half the total. Only whole letters appear.</summary>
    void ShowLetters(Panel letters, float amount)
    {
        int count = _total == 0 ? 0 : Math.Clamp((int)(amount / _total * (_ends.Length - 1)), 0, _ends.Length - 1);
        letters.Rect.Size = new(count == 0 ? 0 : _ends[count] + Outline + (count == _ends.Length - 1 ? Outline : 0), LetterHeight);
    }

    /// <summary>The view of a reward: checked if the player has enough letters, pulsing if a yes in the <see cref="TaleChoiceScreen"/> brings enough.</summary>
    sealed class RewardView : UIComponent
    {
        readonly int _amount;
        readonly UIComponent _ahead, _reached;
        readonly Image _light;
        Tween? _pulse;

        public RewardView(TaleData.ProgressReward reward, string picture, Action clicked)
        {
            _amount = reward.amount;
            bool isLast = picture != "";
            float radius = isLast ? 74 : 46;
            string icon = isLast ? picture : reward.reward.icon.guid;
            _light = Icons.Image("fx-glow", radius * 4);
            _light.Color = Color.Hex(0xFFC24A).Fade(.9f);
            (_ahead, _reached) = (new Award(icon, radius: radius), new Award(icon, radius: radius, isReached: true));
            Rect.Size = new(2 * radius);
            With = [new TouchArea(), new Button { Clicked = clicked }];
            Children = [_light, _ahead, _reached];
        }

        public void Show(float found, float possible)
        {
            bool isReached = found >= _amount, isPossible = !isReached && possible >= _amount;
            (_reached.Object.Active, _ahead.Object.Active) = (isReached, !isReached);
            if (_light.Object.Active == isPossible && (_pulse != null) == isPossible)
                return;
            _light.Object.Active = isPossible;
            _pulse?.Kill();
            _pulse = isPossible
                ? this.Animate(1.16f, 1.04f, 1, scale => Object.Scale = new(scale), Ease.InOutSine).InRealTime().Repeat(backAndForth: true)
                : null;
            if (!isPossible)
                Object.Scale = Vector3.One;
        }
    }
}
