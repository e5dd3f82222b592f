namespace Lanelight.Cards;

/// <summary>A parameter of a card, and to its right what it is about to gain.</summary>
public sealed class SituationParamLabel : Component
{
    public required Label Label { get; init; }

    public required Label AddParamLabel { get; init; }

    /// <summary>The number ends at the object's place, and the addition begins there.</summary>
    public static SituationParamLabel Template(Type type)
    {
        var made = new SituationParamLabel
        {
            Label = Templates.Label("Number", type).ToTheLeft(),
            AddParamLabel = Templates.Label("Addition", Type.Strong.Sized(17)).ToTheRight().At(8, 0),
        };
        return Group("Parameter", made.Label, made.AddParamLabel).Put(made);
    }

    public void SetNumber(long num) => Label.Text = $"{num:N0}";

    /// <summary>A pink rise in grey brackets; nothing for 0. Colour marks are multiplied by the label's own colour.</summary>
    public void SetAddNumber(long num) =>
        (AddParamLabel.Color, AddParamLabel.Text) = (Color.White, num == 0 ? "" : $"[606060]([-][FF3B72]+{num:N0}[-][606060])[-]");

    public void SetAfterNumber(long num) => (AddParamLabel.Color, AddParamLabel.Text) = (Palette.Pink, num == 0 ? "" : $"{num:N0}");
}
