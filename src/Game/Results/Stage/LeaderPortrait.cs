/*
 * Loads the leader's portrait into a picture that starts transparent and 120 to the left of its
 * place; Show then fades it in and slides it there.
 */
using Lanelight.Cards;
using Lanelight.Content;

namespace Lanelight.Results;

/// <summary>The leader of the main deck, who steps in beside the player's score sheet.</summary>
public sealed class LeaderPortrait : Component, ITemplate
{
    const float X = -390;

    public static SceneObject Template() => Fill("Portrait", Color.White.WithAlpha(0), 665, 700).At(X - 120, -40).Object
        .Add(new UITextureLoader { AdjustTextureSize = false, ShowIndicator = false }).Add(new LeaderPortrait());

    /// <summary>
    /// Without a deck the id is 0.
    /// </summary>
    public void Load() => SituationUtility.LoadSituationPortrait(Get<UITextureLoader>()!, DeckUtility.GetMainUserDeck()?.leader ?? 0);

    public void Show()
    {
        Object.FadeTo(1, 0.3f, Ease.Linear);
        Object.MoveTo(new(X, Object.Y, 0), 0.5f, Ease.CubicOut);
    }
}
