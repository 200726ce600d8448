in vec3 vRest, vSun, vShadow;
out vec4 oColour;
uniform sampler2DShadow uShadow;
void main() { oColour = vec4(tone(vRest + vSun * texture(uShadow, vShadow)), 1.0); }
