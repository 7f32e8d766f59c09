using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The progress bar of a newspaper article or of the town week. The awards on it have equal distances, however many points each one needs.</summary>
public sealed class ArticleProgressView : UIComponent
{
    /// <summary>The smallest value of the bar once the player has points, so that its beginning is visible.</summary>
    const float minBarProgress = .05f;

    /// <summary>Durations in seconds: filling the bar up to the next award, the pause after an award, and filling during the tutorial.</summary>
    const float StepTime = .3f, AwardTime = .75f, ExplainTime = 1;

    readonly string _costItem;
    readonly Bar _bar;
    readonly Panel _rewards;
    readonly float _radius;
    CoreEventPromoData.CoreEventAwardsData[] _awards = [];

    /// <summary>The view of each award, or null before <see cref="Show"/>.</summary>
    Award?[] _views = [];

    /// <summary>The points that each award needs.</summary>
    int[] _needs = [];

    /// <summary>The number of awards that are shown as reached.</summary>
    int _reached;
    Tween? _motion;

    /// <param name="radius">The radius of the awards.</param>
    /// <param name="costItem">The name of the points' icon.</param>
    public ArticleProgressView(Tone tone, float width, float radius, string costItem)
    {
        _radius = radius;
        _costItem = costItem;
        _bar = new(tone, 34) { Rect = { Size = new(width, 34) } };
        _rewards = new() { Rect = { Size = new(width, 2 * radius) } };
        Rect.Size = new(width, 2 * radius);
        Children = [_bar, _rewards];
    }

    /// <summary>The filled share of the bar, from 0 to 1.</summary>
    public float Value => _bar.Value;

    /// <summary>Sets the awards. Call <see cref="Show"/> next, and then <see cref="Advance"/> for new points.</summary>
    /// <param name="awards">The awards in order.</param>
    /// <param name="level">The player's level at the start of the article or week. It decides how many points the awards need.</param>
    public void Setup(CoreEventPromoData.CoreEventAwardsData[] awards, int level)
    {
        _awards = awards;
        _rewards.Object.DestroyChildren();
        _views = new Award?[awards.Length];
        _needs = [.. awards.Select(award => award.NeedPointsAtLevel(level))];
    }

    /// <summary>Shows the progress without animation.</summary>
    /// <param name="points">The player's points.</param>
    /// <param name="steps">The number of awards that are shown as reached.</param>
    public void Show(int points, int steps)
    {
        _motion?.Kill();
        _reached = Math.Clamp(steps, 0, _awards.Length);
        _bar.Value = GetBarProgress(points);
        for (int i = 0; i < _awards.Length; i++)
            AddAward(i, isReached: i < _reached);
    }

    /// <summary>Animates the bar up to the points. Stops at each award on the way to mark it as reached.</summary>
    public async Task Advance(int points)
    {
        while (_reached < _awards.Length && points >= _needs[_reached])
        {
            if (!await MoveTo(_needs[_reached]))
                return;
            SoundConfig.C.dropItem.PlayOnceInUI();
            var award = AddAward(_reached, isReached: true);
            _reached++;
            DropSystem.GetPunchTween(award.Object);
            await Wait.RealSeconds(AwardTime);
            if (IsDestroyed)
                return;
        }
        await MoveTo(points);
    }

    /// <summary>Fills the bar from award to award and shows each award's tooltip. Afterwards, the bar shows the player's progress again.</summary>
    /// <param name="step">The tutorial's step. Any click ends it, even before the last award.</param>
    public async Task Explain(ITutorialStep step)
    {
        step = step.Highlight(this).Highlight(Tooltip).FinishOnAnyTap();
        // The bar is hidden when all awards of the article are reached, but the tutorial needs it.
        bool wasShown = Object.Active;
        Object.Active = true;
        float was = _bar.Value;
        ShowAwards(step).Forget();
        try
        {
            await step;
        }
        finally
        {
            if (!IsDestroyed)
            {
                _motion?.Kill();
                Tooltip.Close();
                _bar.Value = was;
                Object.Active = wasShown;
            }
        }
    }

    /// <summary>Returns the filled share of the bar for a number of points.</summary>
    internal float GetBarProgress(int points)
    {
        if (_needs.Length == 0 || points <= 0)
            return 0;
        int from = 0;
        for (int i = 0; i < _needs.Length; i++)
        {
            if (points < _needs[i])
                return GetShare(i + (points - from) / (float)(_needs[i] - from));
            from = _needs[i];
        }
        return 1;
    }

    /// <summary>Returns the filled share of the bar for a number of reached awards. Fractions are for points towards the next award.</summary>
    float GetShare(float awards) => minBarProgress + (1 - minBarProgress) * awards / _awards.Length;

    ArticleAwardTooltip Tooltip => Object.GetAbove<ArticlesScreen>()!.RewardTooltip;

    async Task ShowAwards(ITutorialStep step)
    {
        for (int i = 0; i < _awards.Length; i++)
        {
            bool isShown = await MoveTo(_needs[i], ExplainTime);
            if (!isShown || step.IsCompleted)
                return;
            ShowTooltip(i);
        }
    }

    void ShowTooltip(int index) => Tooltip.Show(_views[index]!.Rect, _awards[index].awards, _costItem, _needs[index]);

    /// <summary>Animates the bar to a number of points.</summary>
    /// <returns>False if another animation has replaced this one.</returns>
    async Task<bool> MoveTo(int points, float seconds = StepTime)
    {
        _motion?.Kill();
        float from = _bar.Value, to = GetBarProgress(points);
        if (from == to)
            return true;
        var motion = _motion = _bar.Animate(from, to, seconds, value => _bar.Value = value, Ease.OutCubic).InRealTime();
        return await motion.Ended;
    }

    /// <summary>Adds the view of an award, or replaces the existing one.</summary>
    Award AddAward(int index, bool isReached)
    {
        var data = _awards[index];
        var own = data.awards.FirstOrDefault(stack => stack.GetIcon() == data.awardIcon.guid);
        var award = new Award(data.awardIcon.guid, own.amount > 1 ? $"{own.amount}" : "", _radius, isReached) { With = [new TouchArea()] };
        award.Object.AddClickEvent(() => ShowTooltip(index));
        // The last award would extend beyond the end of the bar, so all awards are slightly to the left of their points.
        _rewards.Add(award.On(Anchor.Left, GetShare(index + 1) * Rect.Size.X - _radius * .95f));
        _views[index]?.DestroyObject();
        _views[index] = award;
        return award;
    }
}
