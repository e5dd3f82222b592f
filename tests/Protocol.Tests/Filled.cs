/*
 * Builds a message by reflection, going down through its properties until it reaches simple
 * values. One counter runs through the whole build and starts anew with each call of Of, so the
 * same type gives the same content. The recursion ends only because no message type contains
 * itself.
 */
using System.Collections;

namespace Lanelight.Protocol.Tests;

/// <summary>Messages with something in every member, no two numbers or texts alike.</summary>
sealed class Filled
{
    int last;

    public static T Of<T>() => (T)Of(typeof(T));

    public static object Of(Type type) => new Filled().Make(type);

    object Make(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
            return Enum.GetValues(type).Cast<object>().Take(2).Last();
        if (type == typeof(string))
            return $"text {++last}";
        if (type == typeof(bool))
            return true;
        // Must come after bool, which is primitive too. ChangeType throws once the counter no
        // longer fits a narrow type.
        if (type.IsPrimitive)
            return Convert.ChangeType(++last, type);
        if (type.IsArray)
        {
            var items = Array.CreateInstance(type.GetElementType()!, 2);
            items.SetValue(Make(type.GetElementType()!), 0);
            items.SetValue(Make(type.GetElementType()!), 1);
            return items;
        }

        var made = Activator.CreateInstance(type)!;
        if (made is IDictionary map)
            for (var i = 0; i < 2; i++)
                map.Add(Make(type.GenericTypeArguments[0]), Make(type.GenericTypeArguments[1]));
        else if (made is IList list)
            for (var i = 0; i < 2; i++)
                list.Add(Make(type.GenericTypeArguments[0]));
        else
            foreach (var member in type.GetProperties().Where(member => member.CanWrite))
                member.SetValue(made, Make(member.PropertyType));
        return made;
    }
}
