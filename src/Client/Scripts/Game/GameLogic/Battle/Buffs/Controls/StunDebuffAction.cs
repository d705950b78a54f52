namespace Pembra;

/// <summary>The unit sees stars and gains half its energy.</summary>
public class StunDebuffAction : ControlDebuffAction
{
    protected override void Seize()
    {
        MusicManager.PlayBattleSFX("SFX_Stun", Node);
        Owner.EnergyAddRate = 0.5f;
        Daze();
    }

    protected override void Release()
    {
        Owner.EnergyAddRate = 1;
        ResumeAttacks(fromDaze: true);
    }
}
