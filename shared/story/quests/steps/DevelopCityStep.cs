using Corvane.Modules;

namespace Corvane;

/// <summary>Let the city grow by so much.</summary>
public class DevelopCityStep : QuestStep
{
    public int population;
    public int prosperity;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    public override float GetTargetValue(QuestStepProgress progress) => population + prosperity;

    public override float GetProgress(QuestStepProgress progress)
    {
        var start = GetData<DevelopCityStepData>(progress);
        var city = PlayerCity.InstanceReadonly;
        return Gain(population, city.population - (start?.population ?? 0)) + Gain(prosperity, city.prosperity - (start?.prosperity ?? 0));
    }

    public override void QuestStarted(QuestStepProgress progress) => progress.SetCustom(new DevelopCityStepData
    {
        population = PlayerCity.InstanceReadonly.population,
        prosperity = PlayerCity.InstanceReadonly.prosperity,
    });

    static int Gain(int wanted, int gained) => wanted > 0 ? Math.Min(gained, wanted) : 0;

    /// <summary>The city when the quest began.</summary>
    [SharedSerializable]
    public sealed class DevelopCityStepData
    {
        public int population;
        public int prosperity;
    }
}
