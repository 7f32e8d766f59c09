using Corvane.Modules;

namespace Corvane.Tests;

[Collection(nameof(NotParallel))]
public class ExperimentalSettingsTests
{
    /// <summary>The settings are first read before the clock is set. The experiment seems not to have started then, but players keep their group.</summary>
    [Fact]
    public async Task PlayersKeepTheirGroupWhenTheSettingsHaveAVariant()
    {
        var settings = GlobalConfigs.Owner!;
        var switches = TestContent.Experiment.global.Value;
        (settings.variant, switches.start) = (new(), new(1));
        try
        {
            settings.variant.AddVariant(new GlobalConfigs { variant = new() { experimentId = TestContent.EndedExperiment.ToExperimentId(1) } });
            var player = await GamePlayer.Create();
            var group = Assert.Single(player.Server<Experiments>().ids);
            var other = TestContent.Experiment.ToExperimentId((uint)(group.ToGroup() + 1) % 3);
            await player.Play(new Experiments.ChangeGroup { id = other });
            Assert.Equal([other], (await GamePlayer.Create(player.Stored)).Server<Experiments>().ids);
        }
        finally
        {
            (settings.variant, switches.start) = (null, Timestamp.Null);
        }
    }
}
