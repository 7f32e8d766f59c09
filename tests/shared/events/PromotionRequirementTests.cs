using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks promotions that require another one to be in a certain state.</summary>
public sealed class PromotionRequirementTests : IDisposable
{
    static readonly PromoData Sale = TestOffers.Sale;

    readonly TestPlayer _player = new();

    [Fact]
    public void StateOfAnotherPromotionCanBeRequired()
    {
        Assert.True(IsMet(PromoState.NotStarted));
        Assert.False(IsMet(PromoState.Active));
        Start();
        Assert.True(IsMet(PromoState.Active));
        Abort();
        Assert.True(IsMet(PromoState.NotStarted)); // A promotion that may start again counts as not started.
    }

    /// <summary>The promotion has just been aborted, so it isn't running and can't start again yet.</summary>
    [Fact]
    public void StateOfAnotherPromotionCanBeExcluded()
    {
        Assert.True(new PromoStateRequirement { promos = [Sale], state = PromoState.Active, modeIsEqual = false }.Check);
        Start();
        Abort();
        Assert.False(new PromoStateRequirement { promos = [Sale], state = PromoState.NotStarted, checkCanStart = true, modeIsEqual = false }.Check);
    }

    /// <param name="mode">The required ways in which the promotion may have ended.</param>
    /// <param name="isMet">Whether an aborted promotion meets the requirement.</param>
    [Theory]
    [InlineData((PromoCompleteMode)0, true)] // Any way
    [InlineData(PromoCompleteMode.Aborted | PromoCompleteMode.Timeout, true)]
    [InlineData(PromoCompleteMode.Completed, false)]
    public void EndOfAnotherPromotionCanBeRequired(PromoCompleteMode mode, bool isMet)
    {
        Start();
        Abort();
        var requirement = new PromoStateRequirement { promos = [Sale], state = PromoState.Completed, checkRestartable = false, mode = mode };
        Assert.Equal(isMet, requirement.Check);
    }

    /// <summary>Removes the current player.</summary>
    public void Dispose() => _player.Dispose();

    static bool IsMet(PromoState state) => new PromoStateRequirement { promos = [Sale], state = state }.Check;

    void Start() => _player.Module<Promotions>().progress[Sale] = PromoProgress.Create(Sale);

    void Abort()
    {
        var promotions = _player.Module<Promotions>();
        promotions.CompleteProgressWith(promotions.progress[Sale]!, PromoCompleteMode.Aborted);
    }
}
