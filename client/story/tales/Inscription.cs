namespace Corvane.Gui.Story;

/// <summary>The inscription of a tale on a stone beam. Letters that the player has found shine, and each reward is next to the letter that earns it.</summary>
/// <remarks>
/// Players collect letters as items. A tale needs more or fewer of them than its text has characters, so the text lights up in proportion: with half of the
/// items, half of the characters shine.
/// </remarks>
public sealed class Inscription : UIComponent
{
    /// <summary>The height of the stone beam, and the space beside the text of a completed tale, in UI units.</summary>
    const float BeamHeight = 118, Margin = 60;

    /// <summary>The space for the number of letters at the left, and for the last reward at the right, in UI units.</summary>
    const float CountWidth = 230, EndWidth = 190;

    /// <summary>The largest font size of the text, and the area on the beam in which its line is centred, in UI units.</summary>
    const float MaxFontSize = 58, TextTop = 14, TextHeight = 76;

    const float Outline = 5;

    readonly float _width;

    /// <summary>Copies of the text that shine. Their panels cut them off behind the last letter that the player has, or would have.</summary>
    Panel _foundLetters = new(), _possibleLetters = new();

    RewardView[] _rewardViews = [];
    Amount? _count;

    /// <summary>The positions where the characters end, from the left edge of the text, in UI units. The first element is 0.</summary>
    float[] _ends = [0];

    /// <summary>The number of letters (items) that the player needs for the last reward.</summary>
    int _total;

    public Inscription(float width)
    {
        _width = width;
        With = [new KeptClear()];
    }

    public Action<int>? RewardClicked { get; set; }

    /// <summary>The counter that shows the number of letters. New letters fly to it.</summary>
    public UIRect Letter => (_count as UIComponent ?? this).Rect;

    public IReadOnlyList<UIComponent> RewardViews => _rewardViews;

    /// <summary>Shows the inscription of a tale, at first without any letters found.</summary>
    /// <param name="isCompleted">Whether the tale has ended, which hides the number of letters and the rewards.</param>
    public void SetTale(TaleData tale, bool isCompleted = false)
    {
        string words = tale.words.ToString().ToUpperInvariant();
        float start = isCompleted ? Margin : CountWidth, end = _width - (isCompleted ? Margin : EndWidth);
        float fontSize = Lettering.Fitting(words, MaxFontSize, end - start - 20);
        _ends = [.. Enumerable.Range(0, words.Length + 1).Select(count => Lettering.Plain(words[..count].TrimEnd(), fontSize).Measure().X)];
        _total = tale.TotalRewardAmount;
        float length = _ends[^1] + 8, left = (start + end - length) / 2;

        Rect.Size = new(_width, BeamHeight);
        Object.DestroyChildren();
        _rewardViews = [];
        _count = null;
        AddText(words, fontSize, left, length);
        if (!isCompleted)
            AddRewards(tale, left, length);
        Show(0);
    }

    /// <summary>Sets how many letters shine.</summary>
    /// <param name="possible">The number of letters that the player would have after answering yes. They shine in another colour.</param>
    public void Show(float found, float possible = 0)
    {
        ShowLetters(_foundLetters, found);
        ShowLetters(_possibleLetters, possible);
        if (_count != null)
            _count.Text = $"{MathF.Round(found)}/{_total}";
        foreach (var view in _rewardViews)
            view.Show(MathF.Round(found), MathF.Round(possible));
    }

    /// <summary>Adds the stone with the carved text, and the shining copies of the text exactly in front of it.</summary>
    void AddText(string words, float fontSize, float left, float length)
    {
        var carved = Lettering.Plain(words, fontSize, Color.Hex(0xA2937F));
        carved.Shadow = (Color.Hex(0xFBF5E9), new(0, -3));
        _possibleLetters = Shining(Lettering.Plain(words, fontSize, Color.Hex(0xE89A2E)));
        _foundLetters = Shining(Lettering.Outlined(words, fontSize, Color.Hex(0x9A5A14), Color.Hex(0xFFE48F), .16f));
        this.Add(
            new StoneBeamShape().Drawn().At(0, 0, _width, BeamHeight),
            carved.At(left, TextTop, length, TextHeight),
            _possibleLetters,
            _foundLetters);

        Panel Shining(Label text) =>
            new Panel { With = [new Mask()], Children = [text.At(Outline, 0, length, TextHeight)] }.At(left - Outline, TextTop, 0, TextHeight);
    }

    /// <summary>Adds the counter, and each reward below the letter that earns it. The last reward is at the right end of the beam.</summary>
    void AddRewards(TaleData tale, float left, float length)
    {
        _count = new(tale.rewardItem!.icon.guid, "", 40);
        this.Add(_count.Around(CountWidth / 2 + 12, 52));
        int last = tale.rewards.Length - 1;
        _rewardViews = new RewardView[tale.rewards.Length];
        for (int i = 0; i <= last; i++)
        {
            int index = i;
            var reward = tale.rewards[i];
            var view = new RewardView(reward, i == last ? tale.completeAwardImage.guid : "", () => RewardClicked?.Invoke(index));
            _rewardViews[i] = view;
            this.Add(i == last ? view.Around(_width - EndWidth / 2 - 14, 58) : view.Around(left + length * reward.amount / _total, BeamHeight + 8));
        }
    }

    /// <summary>Shows as much of the text as corresponds to a number of items. Only whole characters appear.</summary>
    void ShowLetters(Panel letters, float amount)
    {
        int all = _ends.Length - 1;
        int count = _total == 0 ? 0 : Math.Clamp((int)(amount / _total * all), 0, all);
        // The outline of the last letter needs space, too.
        float width = count == 0 ? 0 : _ends[count] + Outline + (count == all ? Outline : 0);
        letters.Rect.Size = new(width, TextHeight);
    }

    /// <summary>The view of a reward: checked if the player has enough letters, pulsing if a yes in the <see cref="TaleChoiceScreen"/> brings enough.</summary>
    sealed class RewardView : UIComponent
    {
        readonly int _amount;
        readonly UIComponent _ahead, _reached;
        readonly Image _light;

        /// <summary>Whether a yes would bring the reward. Null before the first call of <see cref="Show"/>.</summary>
        bool? _isPossible;
        Tween? _pulse;

        /// <param name="picture">The picture of the tale's main reward, or an empty string for all others, which are smaller and show their own icon.</param>
        public RewardView(TaleData.ProgressReward reward, string picture, Action clicked)
        {
            _amount = reward.amount;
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

        public void Show(float found, float possible)
        {
            bool isReached = found >= _amount, isPossible = !isReached && possible >= _amount;
            _reached.Object.Active = isReached;
            _ahead.Object.Active = !isReached;
            // Let a running animation continue.
            if (_isPossible == isPossible)
                return;
            _isPossible = isPossible;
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
