#version 330
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec4 aColor;
layout(location = 3) in vec4 aMaterial;
layout(location = 4) in vec4 aHull;

// Three rows for each bone.
uniform vec4 uBones[48];
uniform mat4 uWorldToClip;
uniform vec3 uEye;
uniform float uFlutter;

// The outline's width: for each metre from the eye, and at any distance. Both are 0 for the figure itself.
uniform vec2 uOutline;

out vec3 position;
out vec3 normal;
out vec3 paint;
out vec2 glowAndGloss;

void main()
{
    int row = int(aMaterial.x * 255.0 + 0.5) * 3;
    mat4x3 bone = transpose(mat3x4(uBones[row], uBones[row + 1], uBones[row + 2]));
    vec3 p = aPosition;
    vec2 wave = sin(vec2(uFlutter * 0.7 + p.y * 5.0, uFlutter + p.y * 6.0 + p.x * 4.0)) * 0.05;
    p.xz += aMaterial.w * (wave - vec2(0.0, aMaterial.w * 0.04));

    position = bone * vec4(p, 1.0);
    position += normalize(mat3(bone) * (aHull.xyz * 2.0 - 1.0)) * aHull.w * (uOutline.x * distance(position, uEye) + uOutline.y);
    normal = mat3(bone) * aNormal;
    paint = aColor.rgb;
    glowAndGloss = aMaterial.yz;
    gl_Position = uWorldToClip * vec4(position, 1.0);
}
