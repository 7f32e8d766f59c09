using Corvane.Gui.Shell;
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
    Step[] _steps = [];

    /// <summary>The number of awards that are shown as reached.</summary>
    int _reached;
    Tween? _motion;

    public ArticleProgressView(Tone tone, float width, float radius, string costItem)
    {
        _radius = radius;
        _costItem = costItem;
        _bar = new(tone, 34) { Rect = { Size = new(width, 34) } };
        _rewards = new() { Rect = { Size = new(width, 2 * radius) } };
        Rect.Size = new(width, 2 * radius);
        Children = [_bar, _rewards];
    }

    public float Value => _bar.Value;

    /// <summary>The tooltip of the newspaper, of which this view is always a part.</summary>
    ArticleAwardTooltip Tooltip => Object.GetAbove<ArticlesScreen>()!.RewardTooltip;

    /// <summary>Sets the awards. Call <see cref="Show"/> next, and then <see cref="Advance"/> for new points.</summary>
    /// <param name="level">The player's level at the start of the article or week. It decides how many points the awards need.</param>
    public void Setup(CoreEventPromoData.CoreEventAwardsData[] awards, int level)
    {
        _rewards.Object.DestroyChildren();
        _steps = [.. awards.Select(award => new Step(award, award.NeedPointsAtLevel(level)))];
    }

    /// <summary>Shows the progress without animation.</summary>
    /// <param name="steps">The number of awards that are shown as reached. The points may suffice for more, which <see cref="Advance"/> then animates.</param>
    public void Show(int points, int steps)
    {
        _motion?.Kill();
        _reached = Math.Clamp(steps, 0, _steps.Length);
        _bar.Value = GetBarProgress(points);
        for (int i = 0; i < _steps.Length; i++)
            ShowAward(i, isReached: i < _reached);
    }

    /// <summary>Animates the bar up to the points. Stops at each award on the way to mark it as reached.</summary>
    public async Task Advance(int points)
    {
        while (_steps.At(_reached) is { } next && points >= next.Need)
        {
            bool isShown = await MoveTo(next.Need);
            if (!isShown)
                return;
            SoundConfig.C.dropItem.PlayOnceInUI();
            var award = ShowAward(_reached, isReached: true);
            _reached++;
            DropSystem.GetPunchTween(award.Object);
            await Wait.RealSeconds(AwardTime);
            if (IsDestroyed)
                return;
        }
        await MoveTo(points);
    }

    /// <summary>Shows in a tutorial how the bar fills from award to award, with each award's tooltip. Then shows the player's progress again.</summary>
    /// <param name="step">The tutorial's step. Any click ends it, even before the last award.</param>
    public async Task Explain(ITutorialStep step)
    {
        step = step.Highlight(this).Highlight(Tooltip).FinishOnAnyTap();
        // The bar is hidden when all awards of the article are reached, but the tutorial needs it.
        bool wasShown = Object.Active;
        Object.Active = true;
        float was = _bar.Value;
        FillForTutorial(step).Forget();
        using var end = new Finally(() =>
        {
            if (IsDestroyed)
                return;
            _motion?.Kill();
            Tooltip.Close();
            _bar.Value = was;
            Object.Active = wasShown;
        });
        await step;
    }

    /// <summary>Returns the filled share of the bar for a number of points.</summary>
    internal float GetBarProgress(int points)
    {
        if (_steps.Length == 0 || points <= 0)
            return 0;
        int next = Array.FindIndex(_steps, step => points < step.Need);
        if (next < 0)
            return 1;
        int from = next > 0 ? _steps[next - 1].Need : 0;
        return GetShare(next + (points - from) / (float)(_steps[next].Need - from));
    }

    /// <summary>Returns the filled share of the bar for a number of reached awards. Fractions are for points towards the next award.</summary>
    float GetShare(float awards) => minBarProgress + (1 - minBarProgress) * awards / _steps.Length;

    async Task FillForTutorial(ITutorialStep step)
    {
        for (int i = 0; i < _steps.Length; i++)
        {
            bool isShown = await MoveTo(_steps[i].Need, ExplainTime);
            if (!isShown || step.IsCompleted)
                return;
            ShowTooltip(_steps[i]);
        }
    }

    void ShowTooltip(Step step) => Tooltip.Show(step.View!.Rect, step.Data.awards, _costItem, step.Need);

    /// <summary>Animates the bar to a number of points. This ends an earlier animation.</summary>
    /// <returns>False if the animation was ended early, for example by a later one. The caller must then stop.</returns>
    async Task<bool> MoveTo(int points, float seconds = StepTime)
    {
        _motion?.Kill();
        float from = _bar.Value, to = GetBarProgress(points);
        if (from == to)
            return true;
        var motion = _motion = _bar.Animate(from, to, seconds, value => _bar.Value = value, Ease.OutCubic).InRealTime();
        return await motion.Ended;
    }

    /// <summary>Creates the view of an award on the bar. It replaces any earlier one, because an existing view can't be marked as reached.</summary>
    Award ShowAward(int index, bool isReached)
    {
        var step = _steps[index];
        string icon = step.Data.awardIcon.guid;
        // An award can have several items. The amount belongs to the one in the picture, if any.
        var pictured = step.Data.awards.FirstOrDefault(stack => stack.GetIcon() == icon);
        var award = new Award(icon, pictured.amount > 1 ? $"{pictured.amount}" : "", _radius, isReached) { With = [new TouchArea()] };
        award.Object.AddClickEvent(() => ShowTooltip(step));
        // The last award would extend beyond the end of the bar, so all awards are slightly to the left of their points.
        _rewards.Add(award.On(Anchor.Left, GetShare(index + 1) * Rect.Size.X - _radius * .95f));
        step.View?.DestroyObject();
        step.View = award;
        return award;
    }

    /// <param name="Need">The points that the award needs.</param>
    sealed record Step(CoreEventPromoData.CoreEventAwardsData Data, int Need)
    {
        /// <summary>The award on the bar, or null before <see cref="Show"/>.</summary>
        public Award? View { get; set; }
    }
}
