/*
 * Turns each running recipe of a factory, farm or animal host into a reminder at its finish time,
 * worded by the kind of host.
 */
namespace Corvane.Services;

/// <summary>Reminds the player when crops, factories and animals are ready. Trees have no reminders.</summary>
[LocalizationPrefix("Misc.Recipes")]
public sealed class RecipeNotificationProvider : NotificationProvider
{
    static readonly Lkey<LString, LString> FactoryRecipeFinish = "Ready: [1]. Same address as always: [0].";
    /// <summary>
    /// Farms with the same crop produce the same text, so NotificationService keeps only the last
    /// of them that is listed.
    /// </summary>
    static readonly Lkey<LString> FarmRecipeFinish = "Ripe: [0]. Ted is looking for the sickle.";
    static readonly Lkey<LString, LString> AnimalRecipeFinish = "Ready to collect: [1]. Greetings from the [0].";

    public override IEnumerable<NotificationInfo> Notifications() =>
        from host in Recipes.InstanceReadonly.buildings.Values
        where host is RecipeHostFactory or RecipeHostFarm or RecipeHostAnimals
        from running in host.RunningRecipes
        select new NotificationInfo(GetMessage(host, product: running.Recipe.rewards.FirstStack().item!.caption), running.FinishTime);

    /// <summary>
    /// Farms take the default case, so another host type admitted by Notifications would get their
    /// text unless it has its own case here.
    /// </summary>
    static LString GetMessage(RecipeHost host, LString product) => host switch
    {
        RecipeHostFactory => FactoryRecipeFinish[GetBuilding(host), product],
        RecipeHostAnimals => AnimalRecipeFinish[GetBuilding(host), product],
        _ => FarmRecipeFinish[product],
    };

    static LString GetBuilding(RecipeHost host) => PlayerMap.InstanceReadonly.objects[host.sceneId]!.data!.caption;
}
