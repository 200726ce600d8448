in vec3 vShade, vLit, vShadow;               // how it looks in the shade and in the sun, place in the shadow map
out vec4 oColour;
uniform sampler2DShadow uShadow;
uniform float uAlpha;
void main() { oColour = vec4(mix(vShade, vLit, texture(uShadow, vShadow)), uAlpha); }
