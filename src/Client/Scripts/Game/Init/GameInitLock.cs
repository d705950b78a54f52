namespace Pembra;

/// <summary>Carries the four pieces of one cipher's key texts and hands them to the game when told to.</summary>
public class GameInitLock : Component
{
    const int AssetCipher = 0, RpcCipher = 2;

    public int[] EffectIndex = [];
    public string[] EffectTemplates = []; // a name from the deployment's pieces stands for that piece
    public int sendFlag = 3;

    public void InitLockEffect()
    {
        if (sendFlag > RpcCipher || EffectIndex.Length < 4 || EffectTemplates.Length < 4) return;
        var pieces = GetEffectsList();
        if (sendFlag == RpcCipher) NotificationCenter.RaseGameInitLock(pieces[0], pieces[1], pieces[2], pieces[3]);
        if (sendFlag == AssetCipher) NotificationCenter.RaiseGamePreInitLock(pieces[0], pieces[1], pieces[2], pieces[3]);
    }

    public List<string> GetEffectsList() =>
        [.. EffectIndex.Take(4).Select(index => EffectTemplates[index])
            .Select(text => Deployment.Current.Pieces.GetValueOrDefault(text, text))];
}
