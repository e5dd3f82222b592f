using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Lanelight.Protocol.Generator;

/// <summary>What the generator keeps of a class: values only, so that an unchanged class costs nothing.</summary>
record Message(string Name, Members Members, string? Fault);

record Member(string Name, uint Number, bool Always, Holder Holder, Value Value, Value? Key);

/// <summary>The type of a member or of its elements.</summary>
record Value(Kind Kind, string Type, string Valid = "");

enum Kind { UInt32, Int32, UInt64, Int64, Bool, Single, Double, Enum, String, Message }

enum Holder { Single, Optional, Array, List, Map }

/// <summary>Members by number, compared one by one.</summary>
sealed class Members(IEnumerable<Member> members) : IEnumerable<Member>
{
    readonly Member[] members = [.. members.OrderBy(member => member.Number)];

    public override bool Equals(object? other) => other is Members those && members.SequenceEqual(those.members);

    public override int GetHashCode() => members.Length;

    public IEnumerator<Member> GetEnumerator() => ((IEnumerable<Member>)members).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
