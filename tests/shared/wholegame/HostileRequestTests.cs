/*
 * Runs the game's registered requests through two theories: one fills their fields with extreme
 * numbers, the other leaves them at their defaults. The test data holds only names, which each
 * test turns back into a type through the registry in SharedLogicRequests. Fill and Make build the
 * arguments by reflection and call each other for nested objects, so a request needs no test code
 * of its own.
 */
using System.Collections;
using System.Reflection;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Sends every request of the game with arguments that the real client never sends.</summary>
/// <remarks>The server may accept or refuse them, but players must neither gain diamonds nor get negative amounts.</remarks>
public class HostileRequestTests
{
    /// <summary>
    /// Both ends of int are included because arithmetic can overflow there: in unchecked code,
    /// negating int.MinValue gives int.MinValue again.
    /// </summary>
    static readonly int[] Numbers = [-1_000_000, -1, 0, 1, 1_000_000, int.MaxValue, int.MinValue];

    /// <summary>
    /// The two halves of each name form the registry's key, so the tests can split it at the dot
    /// and look the type up.
    /// </summary>
    public static TheoryData<string> Requests =>
        [.. SharedLogicRequests.Requests.Values.Where(type => type.Namespace == typeof(Inventory).Namespace && type.DeclaringType != typeof(Cheat))
            .Select(type => $"{type.DeclaringType!.Name}.{type.Name}").Order(StringComparer.Ordinal)];

    [Theory]
    [MemberData(nameof(Requests))]
    public async Task RequestWithSenselessArgumentsGivesNoAdvantage(string name)
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Cash(1000), ItemStack.Money(1000));
        string[] route = name.Split('.');
        var type = SharedLogicRequests.Requests[(route[0], route[1])];

        foreach (int number in Numbers)
        {
            // One player goes through all the numbers, so the limit is read anew each time: if a
            // request lowers cash from 1000 to 800, the next may not end above 800.
            int cash = player.Inventory.cash;
            var request = (RequestBase)Activator.CreateInstance(type)!;
            Fill(request, number);

            await player.TrySend(request);

            var inventory = player.Inventory;
            Assert.InRange(inventory.cash, 0, cash);
            Assert.True(inventory.money >= 0 && inventory.storage >= 0 && inventory.experience >= 0);
            Assert.DoesNotContain(inventory.items, pair => pair.Value < 0);
        }
    }

    [Theory]
    [MemberData(nameof(Requests))]
    public async Task RequestWithoutArgumentsSucceedsOrIsRefused(string name)
    {
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        string[] route = name.Split('.');

        var failure = await player.TrySend((RequestBase)Activator.CreateInstance(SharedLogicRequests.Requests[(route[0], route[1])])!);

        // Null means that the request was accepted. An exception of another kind, such as a
        // NullReferenceException over an unset field, fails the test.
        Assert.True(failure is null or SharedLogicException, $"{failure}");
    }

    /// <summary>Fills an object: all numbers get the given value, and all references lead to existing records.</summary>
    static void Fill(object target, int number)
    {
        foreach (var field in target.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
            if (!field.IsDefined(typeof(NonSerializedAttribute)))
                field.SetValue(target, Make(field.FieldType, number));
    }

    static object? Make(Type type, int number)
    {
        if (type == typeof(int))
            return number;
        if (type == typeof(float))
            return (float)number;
        if (type == typeof(string))
            return number.ToString();
        // The remainder of -1 is -1 in C#, so comparing with 0 makes every odd number true,
        // negative ones too.
        if (type == typeof(bool))
            return number % 2 != 0;
        if (type.IsEnum)
            return Enum.ToObject(type, number);
        if (type.IsAssignableTo(typeof(GameItemBase)))
            return GameData.All<GameItemBase>().FirstOrDefault(type.IsInstanceOfType);
        if (type.IsAssignableTo(typeof(GameItemComponent)))
            return GameData.All<GameItemContainer>().SelectMany(container => container.rawElements).FirstOrDefault(type.IsInstanceOfType);
        if (type.IsArray)
        {
            // A single element is enough to make code that loops over the array handle a senseless
            // value.
            var array = Array.CreateInstance(type.GetElementType()!, 1);
            array.SetValue(Make(type.GetElementType()!, number), 0);
            return array;
        }
        if (type.IsAbstract || type.IsInterface)
            return null;

        // A struct is boxed here, so Fill changes the very box that is returned.
        object? value = Activator.CreateInstance(type);
        if (value is IList list && type.IsGenericType)
            list.Add(Make(type.GetGenericArguments()[0], number));
        else if (value != null && type.Namespace?.StartsWith(nameof(Corvane), StringComparison.Ordinal) == true)
            Fill(value, number);
        return value;
    }
}
