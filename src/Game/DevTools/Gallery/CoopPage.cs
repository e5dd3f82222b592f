using Lanelight.MultiLive;

namespace Lanelight.DevTools;

/// <summary>The presentations of a co-op play, each at the press of a button.</summary>
static class CoopPage
{
    public static SceneObject Template()
    {
        var stage = Group("Stage");
        return Group("Co-op", stage,
            Shows<MultiPlayClearEffect>("Clear", MultiPlayClearEffect.Template, it => it.Play()).At(-260, -300),
            Shows<MultiPlayFailedEffect>("Failed", MultiPlayFailedEffect.Template, it => it.Play()).At(0, -300),
            Shows<MultiPlayComboAttackBonusEffect>("Bonus", MultiPlayComboAttackBonusEffect.Template, it => it.Play()).At(260, -300));

        VaskUIButton Shows<T>(string name, Func<SceneObject> template, Action<T> play) where T : class =>
            Button(name, Look.Primary, name).Calls(() =>
            {
                stage.Child("Effect")?.Destroy();
                play(WidgetUtil.InstantiateTemplate(template, stage, "Effect").Get<T>()!);
            });
    }
}
