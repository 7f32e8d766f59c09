namespace Corvane.Streets;

/// <summary>A vehicle with several models, from which a random one is chosen. The names of the models differ only in the number at their end.</summary>
public sealed class RandomTrafficBehaviour : TrafficBehaviour
{
    readonly VehicleRider _rider;
    string[] _variants = [];

    public RandomTrafficBehaviour() => _rider = new(this);

    public async Task SetRandomVariant()
    {
        await ReplaceView(_variants.GetVornRandomElement(GameSceneTraffic.Chance));
        if (MoveType == MovableMoveType.Bicycle)
            await _rider.Add(RandomCitizenBehaviour.ChooseView().view);
    }

    protected override Task OnSpawn()
    {
        _variants = [.. Enumerable.Range(1, 9).Select(number => data.view.guid + number).Where(App.Assets.Has).DefaultIfEmpty(data.view.guid)];
        return SetRandomVariant();
    }
}
