namespace Lanelight.Frame;

/// <summary>Builds a button for each name, in rows from the place of its object on.</summary>
public abstract class CheckableGroup<T> : Component where T : Checkable
{
    protected List<T> Buttons { get; } = [];

    public required Func<SceneObject> ButtonTemplate { get; init; }

    public required int ColumnCount { get; init; }

    /// <summary>Steps from column to column, and from row to row.</summary>
    public required float WidthMargin { get; init; }

    public float HeightMargin { get; init; } = 52;

    protected void Build(IEnumerable<string> names, string prefix)
    {
        foreach (var button in Buttons)
            button.Object.DestroyNow();
        Buttons.Clear();
        foreach (var name in names)
        {
            var i = Buttons.Count;
            var made = WidgetUtil.InstantiateTemplate(ButtonTemplate, Object, prefix + i);
            made.At(WidthMargin * (i % ColumnCount), -HeightMargin * (i / ColumnCount));
            Buttons.Add(made.Get<T>()!);
            Buttons[i].SetText(name);
        }
    }
}

/// <summary>Independent check boxes, all checked at first.</summary>
public sealed class VaskUICheckBoxManager : CheckableGroup<VaskUICheckBox>
{
    public IReadOnlyList<string> CheckBoxNameList { get; set; } = [];

    public void Init()
    {
        Build(CheckBoxNameList, "checkBox_");
        foreach (var box in Buttons)
            box.Check();
    }

    public IReadOnlyList<VaskUICheckBox> GetCheckBoxDataList() => Buttons;

    public void Clear()
    {
        foreach (var box in Buttons)
            box.Clear();
    }

    public void Check(int index) => Buttons[index].Check();
}

/// <summary>Buttons of which exactly one is checked, the first at the start.</summary>
public sealed class VaskUIRadioButtonManager : CheckableGroup<VaskUIRadioButton>
{
    /// <summary>Keys of texts, or the texts themselves.</summary>
    public IReadOnlyList<string> RadioButtonNameList { get; set; } = [];

    public bool RawNameFlag { get; init; }

    /// <summary>The callback comes after each press.</summary>
    public void Init(Action? postCallback)
    {
        Build(RadioButtonNameList.Select(name => RawNameFlag ? name : Word(name)), "radioButton_");
        RegisterRadioButtonCallback(postCallback);
        Check(0);
    }

    /// <summary>Takes a button that stands elsewhere into the group. Register the callbacks again afterwards.</summary>
    public void AddRadioButton(VaskUIRadioButton radioButton) => Buttons.Add(radioButton);

    public void RegisterRadioButtonCallback(Action? postCallback)
    {
        foreach (var button in Buttons)
            button.RegisterCallbackCheck(Clear, postCallback);
    }

    public int GetCheckedRadioButtonIndex()
    {
        var index = Buttons.FindIndex(button => button.IsChecked());
        if (index < 0)
            Log.Error($"No button of {this} is checked");
        return Math.Max(0, index);
    }

    /// <summary>Checks one without calling anybody.</summary>
    public void Check(int index)
    {
        Clear();
        Buttons[index].Check();
    }

    /// <summary>As if the player had pressed it.</summary>
    public void ClickRadioButton(int index)
    {
        Check(index);
        Buttons[index].OnCheckButtonPressed();
    }

    public void SetMaxLines(int lines)
    {
        foreach (var button in Buttons)
            button.SetMaxLines(lines);
    }

    public void SetLabelDimensions(int w, int h)
    {
        foreach (var button in Buttons)
            button.SetLabelSize(w, h);
    }

    void Clear()
    {
        foreach (var button in Buttons)
            button.Clear();
    }
}
