/*
 * Tests which version of a record a player sees while experiments run. One base record holds two
 * variants with the same item id, one from a running experiment and one from an ended experiment.
 * ToVariant chooses between them by the experiment ids of the current profile, or by an id passed
 * to it.
 */
using Corvane.Modules;

namespace Corvane.Tests;

public class VariantTests
{
    readonly ItemData _wheat = new() { itemId = (ItemId)77 };
    readonly ItemData _goldenWheat = Variant(TestContent.Experiment, group: 1);
    readonly ItemData _lostWheat = Variant(TestContent.EndedExperiment, group: 1);

    public VariantTests()
    {
        _wheat.variant = new();
        // The ended experiment's variant is added first, so a lookup that just took the first
        // match would return the wrong one.
        _wheat.variant.AddVariant(_lostWheat);
        _wheat.variant.AddVariant(_goldenWheat);
    }

    static ItemData Variant(ExperimentData experiment, uint group) =>
        new() { itemId = (ItemId)77, variant = new() { experimentId = experiment.ToExperimentId(group) } };

    [Fact]
    public void PlayerWithoutALoadedProfileSeesTheBaseRecord()
    {
        // A new ClientProfile has no loaded data, so the lookup must fall back to the base record.
        Profile.current = new ClientProfile();
        Assert.Same(_wheat, _wheat.ToVariant());
        Profile.current = null;
    }

    [Fact]
    public void PlayersSeeTheVariantOfTheirGroupWhileTheExperimentRuns()
    {
        Assert.Same(_wheat, _wheat.ToVariant());

        using var player = new TestPlayer();
        var experiments = player.Module<Experiments>();
        // The player is in group 2 of the running experiment, but the variant belongs to group 1.
        experiments.ids = [TestContent.EndedExperiment.ToExperimentId(1), TestContent.Experiment.ToExperimentId(2)];
        Assert.Same(_wheat, _wheat.ToVariant());

        experiments.ids = [TestContent.EndedExperiment.ToExperimentId(1), TestContent.Experiment.ToExperimentId(1)];
        Assert.Same(_goldenWheat, _wheat.ToVariant());
        // The two are different objects, yet equal.
        Assert.Equal(_wheat, _goldenWheat);
        // An explicit id finds the variant even though its experiment has ended.
        Assert.Same(_lostWheat, _wheat.ToVariant(TestContent.EndedExperiment.ToExperimentId(1)));
    }
}
