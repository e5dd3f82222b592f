using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippetCharacterLayout;

namespace Lanelight.Studio.Stories;

/// <summary>What one line of a play means, with every name in it checked.</summary>
abstract record Beat;

/// <summary>A face and a motion; either may be empty.</summary>
sealed record Acting(string Face = "", string Motion = "");

/// <summary>A page of talk. Changes are the actings inside it, each with the number of letters before it.</summary>
sealed record Say(Role[] Speakers, Acting Acting, bool IsOffStage, string Body, (int Letters, Acting Acting)[] Changes) : Beat
{
    /// <summary>The speakers who have to be seen.</summary>
    public IEnumerable<Role> Figures => Speakers.Where(role => role.HasFigure && !IsOffStage);
}

sealed record Enter(Role Who, Side Side, MoveSpeedType Speed) : Beat;

sealed record Leave(Role Who, MoveSpeedType Speed) : Beat;

sealed record Move(Role Who, Side Side, MoveSpeedType Speed) : Beat;

sealed record Act(Role Who, Acting Acting) : Beat;

sealed record Dress(Role[] Who, string Wear) : Beat;

/// <summary>A cut to another place; a still is shown without people.</summary>
sealed record Cut(Place Place, bool IsStill) : Beat;

sealed record Effect(ScenarioSnippetSpecialEffect.EffectType Type, float Seconds = 0, string Text = "") : Beat;

sealed record Play(string Music = "", string Sound = "") : Beat;

sealed record Wait(float Seconds) : Beat;

sealed record AskName : Beat;

sealed record Choice(string[] Answers) : Beat;
