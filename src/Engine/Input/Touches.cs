using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanelight.Engine;

public enum TouchPhase { Began, Moved, Ended, Cancelled }

/// <summary>
/// A finger in one step: pixels of the view from its bottom left, and the way since the last step.
/// A finger that rests counts as moved. Its number is the lowest that was free when it came down.
/// </summary>
public readonly record struct Touch(int FingerId, TouchPhase Phase, Vector2 Position, Vector2 Delta)
{
    /// <summary>Whether a lane key made it: then it is meant for just that lane, never for a neighbour, and presses no object.</summary>
    public bool IsExact { get; init; }
}

/// <summary>
/// The fingers of the present step, in the order in which they came down. Each has one phase a step: what happens
/// between two steps is spread over the next ones, so that no quick tap or flick is lost.
/// </summary>
public static class Touches
{
    /// <summary>A movement of this share of the view's width gets a step of its own before the finger lifts.</summary>
    const float SwiftShare = 0.01f;

    static readonly List<Contact> Contacts = new(16);
    static readonly List<Touch> Present = new(16);

    public static ReadOnlySpan<Touch> Now => CollectionsMarshal.AsSpan(Present);

    /// <summary>The number of the finger that a source holds down; else -1.</summary>
    internal static int FingerOf(long source)
    {
        var index = IndexOf(source);
        return index < 0 ? -1 : Contacts[index].FingerId;
    }

    internal static void BeginStep()
    {
        Contacts.RemoveAll(static contact => contact.Phase >= TouchPhase.Ended);
        foreach (ref var contact in CollectionsMarshal.AsSpan(Contacts))
            (contact.Phase, contact.Before, contact.IsSettled) = (TouchPhase.Moved, contact.Position, false);
    }

    internal static void EndStep()
    {
        Present.Clear();
        foreach (var contact in Contacts)
        {
            var way = contact.Position - contact.Before;
            Present.Add(new Touch(contact.FingerId, contact.Phase, contact.Position, way) { IsExact = contact.IsExact });
        }
    }

    /// <summary>Applies a report to its finger; false when the finger has done all that it can in this step.</summary>
    internal static bool Take(in Report report)
    {
        var index = IndexOf(report.Source);
        if (index < 0)
        {
            if (report.Kind == ReportKind.Press)
                Contacts.Add(new Contact(report, LowestFreeId()));
            return true;
        }

        ref var contact = ref CollectionsMarshal.AsSpan(Contacts)[index];
        if (contact.IsSettled || report.Kind == ReportKind.Press)
            return false;
        if (report.Kind is ReportKind.Move or ReportKind.Flick)
        {
            contact.Position = report.Position;
            contact.IsSettled = report.Kind == ReportKind.Flick;
            return true;
        }

        contact.IsSettled = true;
        if (report.Kind == ReportKind.Lift && contact.IsSwift)
            return false;
        contact.Phase = report.Kind == ReportKind.Lift ? TouchPhase.Ended : TouchPhase.Cancelled;
        return true;
    }

    internal static void Reset()
    {
        Contacts.Clear();
        Present.Clear();
    }

    static int IndexOf(long source)
    {
        for (var i = 0; i < Contacts.Count; i++)
            if (Contacts[i].Source == source)
                return i;
        return -1;
    }

    static int LowestFreeId()
    {
        var id = 0;
        while (IsTaken(id))
            id++;
        return id;
    }

    static bool IsTaken(int id)
    {
        foreach (var contact in Contacts)
            if (contact.FingerId == id)
                return true;
        return false;
    }

    struct Contact(in Report press, int fingerId)
    {
        public readonly long Source = press.Source;
        public readonly int FingerId = fingerId;
        public readonly bool IsExact = press.IsExact;
        public Vector2 Position = press.Position;
        public Vector2 Before = press.Position;
        public TouchPhase Phase = TouchPhase.Began;

        /// <summary>Whether nothing more can happen to the finger in this step.</summary>
        public bool IsSettled = true;

        public readonly bool IsSwift => Vector2.Distance(Before, Position) > Display.Width * SwiftShare;
    }
}
