namespace Corvane.Services;

/// <summary>Reminds the player when crops, factories and animals are ready.</summary>
[LocalizationPrefix("Misc.Recipes")]
public sealed class RecipeNotificationProvider : NotificationProvider
{
    static readonly Lkey<LString, LString> FactoryRecipeFinish = "Ready: [1]. Same address as always: [0].";
    static readonly Lkey<LString> FarmRecipeFinish = "Ripe: [0]. Ted is looking for the sickle.";
    static readonly Lkey<LString, LString> AnimalRecipeFinish = "Ready to collect: [1]. Greetings from the [0].";

    public override IEnumerable<NotificationInfo> Notifications() => Recipes.InstanceReadonly.buildings.Values.SelectMany(host => host switch
    {
        RecipeHostFactory { FinishTime: { IsActive: true } finish } factory =>
            [new(FactoryRecipeFinish[GetBuilding(host), GetProduct(factory.RecipeFromSlot(factory.Ready))], finish)],
        RecipeHostFarm { FinishTime: { IsActive: true } finish } => [new(FarmRecipeFinish[GetProduct(host.RecipeFromSlot(0))], finish)],
        RecipeHostAnimals pen => pen.ActiveSlots.Where(slot => pen.GetFinishTime(slot).IsActive)
            .Select(slot => new NotificationInfo(AnimalRecipeFinish[GetBuilding(host), GetProduct(pen.data[slot.recipe])], pen.GetFinishTime(slot))),
        _ => Enumerable.Empty<NotificationInfo>(),
    });

    static LString GetBuilding(RecipeHost host) => PlayerMap.InstanceReadonly.objects[host.sceneId]!.data!.caption;

    static LString GetProduct(RecipeData? recipe) => recipe!.rewards.FirstStack().item!.caption;
}
