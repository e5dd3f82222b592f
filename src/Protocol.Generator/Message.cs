using System;
using System.Collections.Generic;
using System.Linq;

namespace Lanelight.Protocol.Generator;

/// <summary>What the routines need to know of a class; equal while they stay the same, so that nothing is written anew.</summary>
sealed record Message(string Name, Members Members, string? Fault);

sealed record Member(string Name, uint Number, bool Always, Holder Holder, Element Element, Element? Key)
{
    public uint Tag => Element.Tag(Number);
}

/// <summary>A single value, or what a collection holds; the numbers are those of an enumeration.</summary>
sealed record Element(Kind Kind, string Type, string Numbers = "")
{
    public uint Tag(uint number) => number << 3 | Kind switch
    {
        Kind.Single => 5u,
        Kind.Double => 1,
        Kind.String or Kind.Message => 2,
        _ => 0,
    };
}

enum Kind { UInt32, Int32, UInt64, Int64, Bool, Single, Double, String, Enum, Message }

enum Holder { None, Optional, Array, List, Map }

/// <summary>Members in the order of their numbers.</summary>
sealed class Members(IEnumerable<Member> members) : List<Member>(members.OrderBy(member => member.Number)), IEquatable<Members>
{
    public bool Equals(Members? other) => other is not null && this.SequenceEqual(other);

    public override bool Equals(object? other) => Equals(other as Members);

    public override int GetHashCode() => Count;
}
