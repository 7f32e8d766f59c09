/*
 * Starts the first enabled season pass whose requirement for its nearest schedule is met, and does
 * nothing while another one is in progress.
 */
namespace Source.Bot;

public sealed class SeasonPass_Bot : BotModule<SeasonPass>
{
    public sealed class StartSeasonPassRequest : BotRequest<SeasonPass.Start>
    {
        protected override SeasonPass.Start? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.progress == null
            && GameData.All<SeasonPassData>()
                    .FirstOrDefault(season => season.enabled && season.GetRequirement(season.NearestSchedule.id).Satisfied()) is { } next
                ? new() { item = next }
                : null;
    }
}
