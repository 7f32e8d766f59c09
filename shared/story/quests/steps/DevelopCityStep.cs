using Corvane.Modules;

namespace Corvane;

/// <summary>A task to increase the town's population and prosperity by certain amounts.</summary>
public class DevelopCityStep : QuestStep
{
    public int population;
    public int prosperity;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    public override float GetTargetValue(QuestStepProgress progress) => population + prosperity;

    public override float GetProgress(QuestStepProgress progress) =>
        Gain(population, GetNewPeople(progress))
        + Gain(prosperity, PlayerCity.InstanceReadonly.prosperity - (GetData<DevelopCityStepData>(progress)?.prosperity ?? 0));

    /// <summary>Returns whether the task still requires more people.</summary>
    public bool NeedsPeople(QuestStepProgress progress) => GetNewPeople(progress) < population;

    public override void QuestStarted(QuestStepProgress progress) => progress.SetCustom(new DevelopCityStepData
    {
        population = PlayerCity.InstanceReadonly.population,
        prosperity = PlayerCity.InstanceReadonly.prosperity,
    });

    static int GetNewPeople(QuestStepProgress progress) =>
        PlayerCity.InstanceReadonly.population - (GetData<DevelopCityStepData>(progress)?.population ?? 0);

    static int Gain(int wanted, int gained) => wanted > 0 ? Math.Min(gained, wanted) : 0;

    /// <summary>The town's population and prosperity at the start of the quest.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class DevelopCityStepData
    {
        public int population;
        public int prosperity;
    }
}
