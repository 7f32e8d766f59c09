namespace Corvane.Streets;

/// <summary>A vehicle that comes in several looks: models that differ only by a number at the end.</summary>
public sealed class RandomTrafficBehaviour : TrafficBehaviour
{
    string[] _variants = [];

    public async Task SetRandomVariant()
    {
        await ReplaceView(_variants.GetVornRandomElement());
        if (MoveType == MovableMoveType.Bicycle)
            await SeatRider(RandomCitizenBehaviour.ChooseView().view);
    }

    protected override Task OnSpawn()
    {
        _variants = [.. Enumerable.Range(1, 9).Select(number => data.view.guid + number).Where(App.Assets.Has)];
        if (_variants.Length == 0)
            _variants = [data.view.guid];
        return SetRandomVariant();
    }
}
